using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models;

/// <summary>
/// Everything that a location is furnished with, as templates under the addresses of the asset table: package, type, name
/// (<c>terraces/Tile/chest</c>, <c>people/Actor/maud</c>). Ground needs the template <c>terraces/land</c> above it; there its
/// cells join, whatever places them.
/// </summary>
public static class Catalogue
{
    private static readonly (string Package, Palette Palette)[] Acts = [("terraces", Palette.Act1), ("galleries", Palette.Act2), ("kilns", Palette.Act3)];

    private static readonly Dictionary<string, Cover> Covers = new()
    {
        ["Floor/floor"] = Cover.Floor, ["Floor/steps"] = Cover.Steps, ["Wall/wall"] = Cover.Wall, ["Wall/lowwall"] = Cover.LowWall,
        ["Nature/heather"] = Cover.Heather, ["Nature/grass"] = Cover.Grass, ["Nature/stones"] = Cover.Stones, ["Nature/rock"] = Cover.Rock,
    };

    private static readonly Dictionary<string, string[]> Things = new()
    {
        ["Floor"] = ["seam"],
        ["Nature"] = ["tree"],
        ["Furniture"] = ["table", "bench", "crates", "stool", "lamppost", "lamppostlit", "walllamp", "walllamplit", "campfire", "tripod", "wagon", "wheel", "sign", "shelf", "scale"],
        ["Tile"] = ["chest", "premiumchest", "lever", "button", "door", "gate", "entrance", "knocker", "ladder", "lifter", "mirror", "lasersource", "lasertarget", "block", "valve", "lock", "pickup"],
        ["Building"] = ["gatehouse", "lift", "compass", "column", "pennant"],
    };

    private static readonly Dictionary<string, Func<Being>> People = new()
    {
        ["surveyor"] = Moor.Surveyor.Make, ["maud"] = Moor.Maud.Make, ["osric"] = Moor.Osric.Make, ["pell"] = Moor.Pell.Make, ["imke"] = Moor.Imke.Make, ["anselm"] = Moor.Anselm.Make, ["delver"] = () => Moor.Delver(),
    };

    public static void AddTo(Assets assets)
    {
        foreach (var (package, palette) in Acts) AddAct(assets, package, palette);
        foreach (var (name, make) in People)
        {
            var being = new Lazy<Being>(make);
            assets.Add(new Template<Figure>($"people/Actor/{name}", o => o.Add<Figure>(f => f.Being = being.Value)));
        }
        assets.Add(new Template<Yard>("places/yard", o => o.Add<Yard>()));
    }

    private static void AddAct(Assets assets, string package, Palette palette)
    {
        var props = new Props(palette);
        assets.Add(new Template<Land>($"{package}/land", o => o.Add<Land>(l => l.Palette = palette)));
        foreach (var (name, cover) in Covers) assets.Add(new Template<GroundCell>($"{package}/{name}", o => o.Add<GroundCell>(c => c.Cover = cover)));
        foreach (var (type, names) in Things)
            foreach (string name in names) assets.Add(new Template<MeshRenderer>($"{package}/{type}/{name}", o => props[name].On(o)));
        foreach (bool hard in new[] { false, true })
        {
            // a few kinds are enough that no two beside each other look alike
            var kinds = new Lazy<CrackedStone>[5];
            for (int i = 0; i < kinds.Length; i++) { int seed = i; kinds[i] = new(() => new CrackedStone(palette, seed, hard)); }
            int next = 0;
            assets.Add(new Template<CrackedBlock>($"{package}/Tile/{(hard ? "hardblock" : "softblock")}", o => o.Add<CrackedBlock>(b => b.Stone = kinds[next++ % kinds.Length].Value)));
        }
        assets.Add(new Template<Diorama>($"{package}/Nature/islet", o => o.Add<Diorama>(d => (d.Palette, d.Map, d.Whole) = (palette, "\"T\n..", true))));
    }
}
