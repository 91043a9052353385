/*
 * Lists the templates for animals, people, places, handlers and effects, and for each act its
 * ground, stones, effects and props. Templates() gathers the list at once, while the builders
 * inside are only handed over, to run when an object is made. What builders share, such as a
 * palette, the props of an act, a person's being or the kinds of stone, lives in their closures,
 * so a second call of Templates() starts with a new set. Most things of an act go through Carded,
 * which adds the card and the theme; land, islet and glitter go without.
 */
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Character;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models;

/// <summary>
/// Everything that a location is furnished with, as templates under the addresses of the asset table: package, type, name
/// (<c>terraces/Tile/chest</c>, <c>people/Actor/maud</c>). Ground needs the template <c>terraces/land</c> above it; there its
/// cells join, whatever places them.
/// </summary>
public static class Catalogue
{
    /// <summary>
    /// OfAct runs once for each entry, so a package added here gets the whole set of ground,
    /// stones, effects and props. It needs a number in Themes too, or building its first carded
    /// thing throws.
    /// </summary>
    private static readonly (string Package, Palette Palette)[] Acts =
    [
        ("terraces", Palette.Act1),
        ("galleries", Palette.Act2),
        ("kilns", Palette.Act3),
    ];

    /// <summary>Their numbers in the table of themes.</summary>
    private static readonly Dictionary<string, int> Themes = new()
    {
        ["terraces"] = 1,
        ["galleries"] = 3,
        ["kilns"] = 4,
    };

    /// <summary>
    /// Each entry becomes a GroundCell in every package, so Wall/wall gives terraces/Wall/wall,
    /// galleries/Wall/wall and kilns/Wall/wall. The blocker has the card of a wall but the cover
    /// None, which Cliffs counts as open air when it turns its corners outward.
    /// </summary>
    private static readonly (string Address, Cover Cover, Card Card)[] Covers =
    [
        ("Floor/floor", Cover.Floor, new(AssetKind.Floor)),
        ("Floor/steps", Cover.Steps, new(AssetKind.Floor)),
        ("Floor/water", Cover.Water, new(AssetKind.Water)),
        ("Wall/wall", Cover.Wall, new(AssetKind.Wall, new(1, .74f, 1))),
        ("Wall/lowwall", Cover.LowWall, new(AssetKind.Wall, new(1, .32f, 1))),
        ("Wall/stumps", Cover.Stumps, new(AssetKind.Wall, new(1, .32f, 1))),
        ("Wall/blocker", Cover.None, new(AssetKind.Wall, new(1, .2f, 1))),
        ("Nature/grass", Cover.Grass, new(AssetKind.Floor)),
        ("Nature/heather", Cover.Heather, new(AssetKind.Deco, new(1, .25f, 1))),
        ("Nature/stones", Cover.Stones, Card.Scenery),
        ("Nature/rock", Cover.Rock, Card.Scenery),
    ];

    /// <summary>
    /// Makers rather than beings: nobody is made until a figure needs them. The key is also the
    /// last part of the address, and Person compares it with "surveyor" to find the player.
    /// </summary>
    private static readonly Dictionary<string, Func<Being>> People = new()
    {
        ["surveyor"] = Moor.Surveyor.Make,
        ["maud"] = Moor.Maud.Make,
        ["osric"] = Moor.Osric.Make,
        ["pell"] = Moor.Pell.Make,
        ["imke"] = Moor.Imke.Make,
        ["anselm"] = Moor.Anselm.Make,
        ["delver"] = () => Moor.Delver(),
    };

    /// <summary>
    /// The name goes to Moor.Delver as written and into the address in small letters: Midnight is
    /// found under Assets/Pets/midnight. Unlike people, a pet gets a new being each time one is
    /// built.
    /// </summary>
    private static readonly string[] Coats = ["Plain", "Moss", "Copper", "Midnight", "Snow", "Heather", "Festival"];

    public static IEnumerable<Template> Templates() =>
        [
            .. Coats.Select(c => new Template<Figure>($"Assets/Pets/{c.ToLowerInvariant()}", o =>
                o.Add<Figure>(f => f.Being = Moor.Delver(c, isPet: true))
            )),
            .. Acts.SelectMany(a => OfAct(a.Package, a.Palette)),
            .. People.Select(p => Person(p.Key, new(p.Value))),
            new Template<Yard>("places/yard", o => o.Add<Yard>()),
            new Template<Gallery>("places/gallery", o => o.Add<Gallery>()),
            new Template<LocationLight>("places/light", o => o.Add<LocationLight>()),
            new Template<CharacterMixer>(CharacterMixer.Address, o => o.Add<Dresser>()),
            new Template<MeshRenderer>(ProjectConstants.Placeholder, Covered),
            new Template<AnimationStackHandler>(AnimationStackHandler.Address, StackMoves.Handler),
            new Template<AnimationHelperHandler>(AnimationHelperHandler.Address, HelperMoves.Handler),
            new Template<DarkRoom>(IDarkRoom.Address, o => o.Add<DarkRoom>()),
            new Template<Beam>("effects/beam", o => o.Add<Beam>()),
            .. Map.MapTemplates.All(),
        ];

    /// <summary>What stands where a thing has no model: a box under a cloth in a colour that nothing else has.</summary>
    private static MeshRenderer Covered(SceneObject o) =>
        o.Add<MeshRenderer>(r =>
        {
            var b = new MeshBuilder();
            b.Block(0, 0, 0, .7f, .7f, .7f, new Tone(0xE060C0, 0xB04898, 0xFF9CE4, 0x702C60), .06f);
            (r.Mesh, r.Material) = (b.Build("placeholder"), Materials.Lit);
        });

    /// <summary>
    /// The being is made when the first figure is built and then kept, so figures from the same
    /// template share it, and a change to it shows on all of them.
    /// </summary>
    private static Template<Figure> Person(string name, Lazy<Being> being) => new($"people/Actor/{name}", o =>
        {
            Card.GiveSomebody(o, isPlayer: name == "surveyor");
            return o.Add<Figure>(f => f.Being = being.Value);
        });

    private static IEnumerable<Template> OfAct(string package, Palette palette)
    {
        var props = new Props(palette);
        yield return new Template<Land>($"{package}/land", o => o.Add<Land>(l => l.Palette = palette));
        yield return new Template<Diorama>($"{package}/Nature/islet", o =>
            o.Add<Diorama>(d => (d.Palette, d.Map, d.Whole) = (palette, "\"T\n..", true))
        );
        yield return Stones(package, "Tile/softblock", palette, false, new(AssetKind.Tile, new(1, .7f, 1)));
        yield return Stones(package, "Tile/hardblock", palette, true, new(AssetKind.Tile, new(1, .84f, 1)) { Break = Card.Rock });
        yield return new Template<Particles>($"{package}/Effect/glitter", o => Glitter.Add(o, palette.Accent));
        foreach (var (name, card) in Effects.All)
            yield return Carded<Component>(package, $"Effect/{name}", card, o => Effects.Add(o, name, palette));
        foreach (var (address, cover, card) in Covers)
            yield return Carded<GroundCell>(package, address, card, o => o.Add<GroundCell>(c => c.Cover = cover));
        // The address is where the thing is found; the name chooses its mesh in props and any
        // extras in Built. Renaming one does not rename the other.
        foreach (var (address, name, card) in Props.All)
            yield return Carded<MeshRenderer>(package, address, card, o => Built(props, name, o));
    }

    /// <summary>
    /// Extras go on the object first, then the prop itself, whose renderer is returned as the main
    /// component. The names are compared exactly, so a renamed prop would lose its pennant, flag or
    /// chimney without an error.
    /// </summary>
    private static MeshRenderer Built(Props props, string name, SceneObject o)
    {
        if (name == "gatehouse")
            props["pennant"].Place(o, Gatehouse.Spire).Get<Clips>()!.Play("Wave");
        if (name == "gate")
            props["goalflag"].Place(o, Gatehouse.Flag);
        if (name == "kiln")
            Effects.AddChimney(o);
        return props[name].On(o);
    }

    /// <summary>A thing with the card that locations read.</summary>
    private static Template<T> Carded<T>(string package, string address, Card card, Func<SceneObject, T> build)
        where T : Component => new($"{package}/{address}", o =>
        {
            var main = build(o);
            card.Give(o);
            // Looked up when the thing is built, not when the templates are listed. It comes after
            // Give, because the keyword must be on the object by then.
            o.Get<Editor_AssetKeyword>()!.ThemeID = Themes[package];
            return main;
        });

    /// <summary>A few kinds in turn are enough: no two beside each other look alike.</summary>
    private static Template<CrackedBlock> Stones(string package, string address, Palette palette, bool hard, Card card)
    {
        Lazy<CrackedStone>[] kinds =
        [
            .. Enumerable.Range(0, 5).Select(seed => new Lazy<CrackedStone>(() => new CrackedStone(palette, seed, hard))),
        ];
        // Held by the builder below, so blocks take turns in the order they are built, not by
        // where they stand: the first five get kinds 0 to 4, the sixth kind 0 again. Soft and hard
        // stones of each package count separately, and a kind is made only when its turn first
        // comes.
        int next = 0;
        return Carded<CrackedBlock>(package, address, card, o => o.Add<CrackedBlock>(b => b.Stone = kinds[next++ % kinds.Length].Value));
    }
}
