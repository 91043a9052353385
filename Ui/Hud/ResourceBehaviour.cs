using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>
/// One thing and how many there are of it, as its owner says: a price, a reward, a stock. What the player has is shown by counters.
/// </summary>
public sealed class ResourceBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Something has flown to its counter.</summary>
    public readonly record struct ResourceArrivedToUIElement(ItemVO Item) : IEvent;

    public const float ANIMATION_DURATION = .75f;

    public Label TextLabel { get; set; } = null!;
    public Image Image { get; set; } = null!;
    public MaterialTextColorBehaviour? MaterialTextColor { get; set; }
    public Slider? BarSlider { get; set; }

    public ItemVO ItemVO { get; private set; }

    public void Init(ItemVO item, bool showAmount)
    {
        ItemVO = item;
        MaterialTextColor?.SetTextColor(item);
        if (showAmount)
            Write(item.Amount);
        Context.AssetManager.SetItemVoSpriteUI(Image, item);
    }

    public void SetAmount(int amount)
    {
        ItemVO = ItemVO with { Amount = amount };
        Write(amount);
    }

    public void SetText(string text) => TextLabel.Text = text;

    public void SetAmountVisibility(bool visible) => TextLabel.Object.Active = visible;

    public void SetNotEnoughColor() => MaterialTextColor?.SetNotEnoughColor();

    /// <summary>How far something has come.</summary>
    public void SetSlider(bool visible, float value, float total)
    {
        if (BarSlider == null)
            return;
        BarSlider.Object.Active = visible;
        BarSlider.Value = total == 0 ? 1 : value / total;
    }

    /// <summary>Counts on the screen only: a reward that is doubled.</summary>
    public void InterpolateAmount(int from, int to) => Host.Animate(from, to, ANIMATION_DURATION, x => Write((int)MathF.Round(x)), this);

    private void Write(int amount) => SetText(Styles.Thousands(amount));
}
