using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Engine;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>
/// The same yard in the evening, when its lamps light the floor, and in the colours and the night of the third act; then a corner of the
/// second.
/// </summary>
public sealed class MoodsDemonstration : Demonstration
{
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        foreach (
            var (name, mood, palette) in new[] { ("evening", Mood.Act1Evening, Palette.Act1), ("night", Mood.Act3Night, Palette.Act3) }
        )
        {
            var yard = _root.Add(name, o => o.Add<Yard>(y => (y.Mood, y.Palette) = (mood, palette)));
            Run.Run(.2);
            yield return new Shot(name).Differs();
            yard.DestroyNow();
        }
        _root.Add<Gallery>();
        Run.Run(.2);
        yield return new Shot("galleries").Differs();
    }
}
