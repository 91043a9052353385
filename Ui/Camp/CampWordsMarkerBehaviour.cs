using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Utilities;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Camp;

/// <summary>What somebody in the camp says when they are tapped: it stays for as long as it takes to read, or until the next.</summary>
public sealed class CampWordsMarkerBehaviour : MarkerBaseBehaviour
{
    private const float Width = 400;

    /// <summary>Whoever taps sooner has aimed at what it covers.</summary>
    private const float SecondsToNotice = .5f;
    private static readonly Vector3 OverHead = new(0, 1.4f, 0);

    public static readonly Template<CampWordsMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/CampWords", root =>
    {
        var marker = root.Add<CampWordsMarkerBehaviour>();
        marker._bubble = new UiBuilder(root).Bubble(
            "Words",
            new(Width, 80),
            b => marker._text = b.Label("", Styles.Body, Place.Fill(20, 10, 20, 12), Align.Center),
            marker.DestroyMarker
        );
        return marker;
    });

    private Image _bubble = null!;
    private Label _text = null!;
    private float _seconds,
        _shown;

    public override bool IsInFront => true;

    public static void Say(string key, Transform who)
    {
        Hush();
        ThornEngineBehavior<PresentationContext>
            .Context.MarkerManager.CreateMarker<CampWordsMarkerBehaviour>(who, isWorld: true, MarkerManager.MarkerLayer.BOTTOM, OverHead)
            .Show(key);
    }

    public static void Hush()
    {
        foreach (var said in ThornEngineBehavior<PresentationContext>.Context.MarkerManager.GetMarkers<CampWordsMarkerBehaviour>())
            said.DestroyMarker();
    }

    private void Show(string key)
    {
        string text = LocalizationProvider.Translate(key);
        (_text.Text, _seconds) = (text, text.TimeToRead());
        var size = _text.Wanted(Width);
        _bubble.Rect.Size = new(MathF.Min(size.X, Width) + 41, size.Y + 26);
        _bubble.Catches = false;
        _bubble.Rect.LocalScale = new(.5f);
        _bubble.Rect.ScaleTo(1, .2f).Ease(Ease.OutBack);
    }

    protected override void Update()
    {
        _bubble.Catches = (_shown += Host.Clock.Delta) > SecondsToNotice;
        if (_shown > _seconds || IsLeftBehind)
            DestroyMarker();
    }
}

/// <summary>Maud sits beside the tower. She speaks for it, too.</summary>
internal static class MaudsWords
{
    private const int Lines = 3;

    /// <param name="asked">how often somebody has asked before</param>
    /// <returns>the key of a text, or null where there is nothing to say</returns>
    public static string? About(string thing, IGameModelContext model, int asked) =>
        thing switch
        {
            "Maud" => $"CAMP_MAUD_{asked % Lines + 1}",
            "Lamp tower" => model.IsCampUnlocked("towertwo") ? "CAMP_TOWER_TWO"
            : model.IsCampUnlocked("towerone") ? "CAMP_TOWER_ONE"
            : "CAMP_TOWER_COLD",
            "Tent" => "CAMP_TENT",
            "campfire" => "CAMP_FIRE",
            _ => null,
        };
}
