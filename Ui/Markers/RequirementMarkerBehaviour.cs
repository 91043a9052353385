/*
 * Shows a small bubble with a picture, and a number where something is missing. Init fills it with
 * a price and InitRefusal with a picture alone; both end in Open, which sets the width and lets it
 * pop up. From then on Update counts the time down and removes it.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Markers;

/// <summary>What is still missing to use something, in a bubble over it; or, over the player, why they do not go there.</summary>
public sealed class RequirementMarkerBehaviour : MarkerBaseBehaviour
{
    public static readonly Template<RequirementMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/Requirement", root =>
    {
        var marker = root.Add<RequirementMarkerBehaviour>();
        marker.Bubble = new UiBuilder(root).Bubble(
            "Requirement",
            new(0, 60),
            bubble =>
            {
                marker.RequirementImage = bubble.Part<Image>("Icon", Place.Left(12, 40, 40), i =>
                    (i.KeepAspect, i.Catches) = (true, false)
                );
                marker.RequirementText = bubble.Label("", Styles.Number, Place.Fill(60, 0, 8, 1));
            },
            above: 50
        );
        return marker;
    });

    /// <summary>
    /// Seconds left, counted down by Update.
    /// </summary>
    public float TimeToHide { get; set; } = 5;
    private Image Bubble { get; set; } = null!;
    private Image RequirementImage { get; set; } = null!;
    private Label RequirementText { get; set; } = null!;

    public void Init(RewardVO? reward)
    {
        // Only the first item of a price is shown. With null or an empty one the bubble isn't
        // filled or opened.
        if (reward?.All is [var first, ..])
            Init(first);
    }

    /// <summary>
    /// Takes the item's value as the number of a material, without looking at its Id.
    /// </summary>
    public void Init(ItemVO item)
    {
        Context.AssetManager.SetCatalogSpriteAsync(RequirementImage, Context.AssetManager.GetMaterialSpritePath(item.Value));
        RequirementText.Text = Styles.Thousands(item.Amount);
        // The bubble grows with its number: 80 for picture and margins, so a text 30 wide makes it
        // 110.
        Open(80 + TextLayout.Measure(RequirementText.Text, Styles.Number).X);
    }

    public void InitRefusal(string picture)
    {
        RequirementImage.Picture = Host.Get<Assets>().Get<Picture>(picture);
        // No number here: the picture's 40 with 12 on either side.
        Open(64);
    }

    private void Open(float width)
    {
        Bubble.Rect.Width = width;
        Bubble.Rect.LocalScale = new(.6f);
        Bubble.Rect.ScaleTo(1, .2f).Ease(Ease.OutBack);
    }

    protected override void Update()
    {
        TimeToHide -= Host.Clock.Delta;
        // Goes early, whatever time remains, once IsLeftBehind is true.
        if (TimeToHide <= 0 || IsLeftBehind)
            DestroyMarker();
    }
}
