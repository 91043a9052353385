/*
 * Puts a box of five sound events on the stage, then plays the last one and stops it again. Build
 * hands the paths to a SoundBox; Walk finds the rows below the root, works one through its emitter
 * and checks after both changes which of the row's first three buttons can be pressed.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game.Sandbox.Sounds;
using Quarrymoor.Scenes.Demonstrations;
using Xunit;

namespace Quarrymoor.Scenes.Heard;

/// <summary>A box of sound events to try out.</summary>
public sealed class SoundEventsDemonstration : Demonstration
{
    private static readonly string[] Tried =
    [
        "sounds-characters/footstep_stone.asset",
        "sounds-tiles/rock_break.asset",
        "sounds-tiles/drag.asset",
        "sounds-ambients/gatehouseyard.asset",
        "sound-music/music_gatehouseyard.asset",
    ];

    protected internal override void Build(SceneObject root) => root.Add<SoundBox>(b => b.SoundEvents = Tried);

    protected internal override IEnumerable<Shot> Walk()
    {
        Run.Step(2);
        yield return "silent";
        // The walk takes the last row for the music, so that path has to stay at the end of Tried.
        var music = Host.Root.AllBelow<SoundBoxEntity>()[^1];
        music.Emitter.PlayEvent(0);
        Run.Run(.5);
        Assert.Equal([false, true, true], Buttons(music));
        yield return new Shot("the tune plays").Differs();
        music.Emitter.StopEventImmediate();
        Run.Run(.1);
        Assert.Equal([true, false, false], Buttons(music));
    }

    /// <summary>
    /// While the tune plays the first button is off and the next two are on; once it is stopped,
    /// the reverse.
    /// </summary>
    private static IEnumerable<bool> Buttons(SoundBoxEntity row) => row.Object.AllBelow<Button>().Take(3).Select(b => b.Interactable);
}
