using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Camp;

/// <summary>
/// Says what a house of the camp is for: a bubble over its roof while there is news inside, else a small sign at its door. A tap on it is a
/// tap on the house.
/// </summary>
public sealed class CampBuildingMarkerBehaviour : MarkerBaseBehaviour
{
    private const float SignScale = .64f;

    public static readonly Template<CampBuildingMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/CampBuilding", root =>
    {
        var marker = root.Add<CampBuildingMarkerBehaviour>();
        root.With(ui =>
        {
            marker._bubble = ui.Bubble("Building", new(68, 64), marker.AddPicture, marker.Visit);
            // a press lets the inner one spring back to its own size
            marker._sign = ui.Box("Sign", Place.Center(68, 64), box => box.Piece("bubble", Place.Fill(), sign =>
                {
                    sign.Target(Place.Fill(-10));
                    marker.AddPicture(sign);
                    sign.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true)).SetClick(marker.Visit);
                }));
            marker._sign.LocalScale = new(SignScale);
        });
        return marker;
    });

    private readonly List<Image> _pictures = [];
    private Image _bubble = null!;
    private RectTransform _sign = null!;

    /// <summary>The house that it belongs to.</summary>
    public CampBaseBuildingBehaviour Building { get; private set; } = null!;

    private void AddPicture(UiBuilder ui) =>
        _pictures.Add(ui.Part<Image>("Icon", Place.Center(48, 48), static i => (i.KeepAspect, i.Catches) = (true, false)));

    private void Visit() => Building.Visit();

    public void Init(CampBaseBuildingBehaviour building, string icon, GameNotificationTypeEnum[] waits)
    {
        Building = building;
        foreach (var picture in _pictures)
            picture.Picture = Host.Get<Assets>().Find<Picture>(icon);
        if (waits.Length > 0)
            _bubble.Object.Get<Button>()!.Marks([.. waits.Select(static w => (GameNotificationBehaviour.GameNotificationData)w)]);
    }

    public void ShowNews(bool hasNews)
    {
        _bubble.Object.Active = hasNews;
        _sign.Object.Active = !hasNews;
        SetOwnerPosition(hasNews ? Building.Model.Top : Building.Model.Door, isWorldPosition: true, default);
    }
}
