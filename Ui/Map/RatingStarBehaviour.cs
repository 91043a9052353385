using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Ui.Map;

/// <summary>A star that is won, or still to win.</summary>
public sealed class RatingStarBehaviour : Component
{
    public Image Image { get; set; } = null!;

    public bool IsFull { get; private set; }

    public void Set(bool isFull)
    {
        IsFull = isFull;
        Image.Picture = Host.Get<Assets>().Get<Picture>(isFull ? "icons/star" : "icons/star-empty");
    }
}
