using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Achievements;

public enum StarState
{
    FULL,
    EMPTY,
    CURRENT,
}

/// <summary>One level of an honour: taken, the one that somebody works for, or a later one.</summary>
public sealed class StarBehaviour : Component
{
    private Image _image = null!;

    public static StarBehaviour Build(UiBuilder ui, in Place place)
    {
        var image = ui.Icon("icons/star-empty", place);
        return image.Object.Add<StarBehaviour>(s => s._image = image);
    }

    public void SetState(StarState state)
    {
        _image.Picture = Host.Get<Assets>().Get<Picture>(state == StarState.FULL ? "icons/star" : "icons/star-empty");
        _image.Alpha = state == StarState.EMPTY ? .4f : 1;
    }
}
