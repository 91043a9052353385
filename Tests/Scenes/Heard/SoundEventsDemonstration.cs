using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Sound;
using Xunit;

namespace Quarrymoor.Scenes.Heard;

/// <summary>A box of sound events to try out.</summary>
public sealed class SoundEventsDemonstration : Demonstration
{
    private static readonly string[] Tried =
        ["sounds-characters/footstep_stone.asset", "sounds-tiles/rock_break.asset", "sounds-tiles/drag.asset",
        "sounds-ambients/terraces.asset", "sound-music/music_act1.asset"];
    private readonly List<SoundBoxEntity> _rows = [];

    protected internal override void Build(SceneObject root)
    {
        root.Add("Ear").Add<Camera>();
        root.AddCanvas("Sound box", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            for (int i = 0; i < Tried.Length; i++)
            {
                var found = Host.Get<Assets>().Get<SoundEvent>(Tried[i]);
                ui.Piece("panel-plain", Place.At(30, 572 - 136 * i, 1220, 126), row =>
                    _rows.Add(row.Object.Add(new SoundBoxEntity { SoundEvent = found })));
            }
        });
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        Run.Step(2);
        yield return "silent";
        var music = _rows[^1];
        music.Emitter.PlayEvent(0);
        Run.Run(.5);
        Assert.Equal([false, true, true], Buttons(music));
        yield return new Shot("the tune plays").Differs();
        music.Emitter.StopEventImmediate();
        Run.Run(.1);
        Assert.Equal([true, false, false], Buttons(music));
    }

    private static IEnumerable<bool> Buttons(SoundBoxEntity row) => row.Object.AllBelow<Button>().Select(b => b.Interactable);
}
