using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Sequences;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Hud;

/// <summary>What a banner says.</summary>
/// <param name="Pictures">one, or the things of a whole list side by side</param>
/// <param name="Tapped">leads on</param>
public sealed record Banner(string TitleKey, string? TextKey, IReadOnlyList<Picture> Pictures, Action? Tapped = null);

/// <summary>
/// A notice that comes in below the name of the place, is read, and goes. Several wait for one another, and for whatever covers the world.
/// </summary>
public sealed class BannerBehaviour : SequenceTargetBehaviour
{
    /// <summary>In a wide window: below the name of the place, or where most places have no ground.</summary>
    internal static readonly Place[] Wide =
    [
        Place.TopRight(Overlay.Ways.Wide.Reach.X, Overlay.Stars.Wide.Reach.Y, 380, 76),
        Place.BottomLeft(16, 16, 380, 76),
    ];

    /// <summary>Under which a request keeps what it has shown.</summary>
    private const string Shown = "Banner";

    private Action? _tapped;

    public Label Title { get; set; } = null!;
    public Label Text { get; set; } = null!;
    public SceneObject Pictures { get; set; } = null!;
    public GraphController Graph { get; set; } = null!;

    public void OnTapped() => _tapped?.Invoke();

    /// <summary>Whatever covers the whole screen ends it, too: it would stay, and take the taps that are meant for the world.</summary>
    protected override void OnDisable()
    {
        Graph.Stop();
        Get<Group>()!.Alpha = 0;
    }

    public override void Init(SequenceData data)
    {
        var banner = data.Get<Banner>(Shown)!;
        _tapped = banner.Tapped;
        Get<Image>()!.Catches = _tapped != null; // else whoever taps means the world behind it
        LocalizationBehaviour.Handle(Title, banner.TitleKey);
        LocalizationBehaviour.Handle(Text, banner.TextKey);
        Pictures.DestroyChildren();
        foreach (var picture in banner.Pictures)
            Pictures.With(p =>
                p.Part<Image>("Picture", Place.At(0, 0, 56, 56), i => (i.Picture, i.KeepAspect, i.Catches) = (picture, true, false))
            );
        float left = 20 + banner.Pictures.Count * 68 + 4;
        Title.Rect.Set(
            new Place(new(0, .5f), new(1, .5f), new(.5f), new(left / 2 - 10, banner.TextKey == null ? 0 : 14), new(-left - 20, 32))
        );
        Text.Rect.Set(new Place(new(0, .5f), new(1, .5f), new(.5f), new(left / 2 - 10, -16), new(-left - 20, 28)));
    }

    /// <summary>Nobody waits for a banner to go before they can tap what lies under it.</summary>
    private void KeepOffThings()
    {
        var shape = Get<WindowShape>()!;
        foreach (var place in Wide)
        {
            shape.Wide = place;
            shape.Arrange();
            if (Context.LocationInitializerManagerBehaviour?.LocationCamera.Shows(IsNear) != true)
                return;
        }
    }

    private bool IsNear(Vector2 point)
    {
        const float HalfACell = 24;
        var rect = (RectTransform)Transform;
        var away = Vector2.Abs(rect.In(point) - rect.Size * (new Vector2(.5f) - rect.Pivot)) - rect.Size / 2;
        return MathF.Max(away.X, away.Y) < HalfACell;
    }

    /// <summary>The steps that show the banner of a request.</summary>
    /// <param name="isOnPopup">it belongs to a popup, and comes while that is open</param>
    public SequenceNode[] Steps(Func<SequenceData, Banner?> banner, bool isOnPopup = false) =>
        [
            new SequenceNodeWaitFunction(_ => isOnPopup || PopupQueueBehaviour.IsCalm()),
            new SequenceNodeCallFunction(data =>
            {
                data.Add(Shown, banner(data));
                if (!isOnPopup)
                    KeepOffThings();
            }),
            new SequenceNodeInitTargetBehaviour(this),
            new SequenceNodeAnimGraph(Graph, input: "In"),
            new SequenceNodeDelay(2.2f),
            new SequenceNodeAnimGraph(Graph, input: "Out"),
        ];
}

public static class BannerPieces
{
    public static BannerBehaviour Banner(this UiBuilder ui)
    {
        BannerBehaviour banner = null!;
        var card = ui.Piece("card", BannerBehaviour.Wide[0], b =>
        {
            b.Object.Add<Group>(g => g.Alpha = 0);
            var graph = b.Object.Add<GraphController>(g => g.Address = "Animations/Banner");
            var pictures = b.Row(Place.Left(20, 0, 56), 12, static _ => { }, r => r.FitsWidth = true).Object;
            var (title, text) = (b.Label("", Styles.Strong, default), b.Label("", Styles.Small with { Least = 13 }, default));
            banner = b.Object.Add<BannerBehaviour>(x =>
            {
                x.Title = title;
                x.Text = text;
                x.Pictures = pictures;
                x.Graph = graph;
            });
            b.Object.Add<Button>().SetClick(banner.OnTapped);
        });
        card.Tall(Place.Bottom(Overlay.Ways.Tall.Reach.Y + 74, 560, 84)); // the upper edge is where most ways out are
        card.Color = Inks.Leads;
        return banner;
    }
}
