using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Map;

/// <summary>
/// How much of an island is done: a bar with a star at each milestone, a number, and how many stones the delver still sees there.
/// </summary>
public sealed class LocationProgressBehaviour : ThornEngineBehavior<PresentationContext>
{
    private MapIslandId? _mapIslandId;
    private int _lastLtfCount;

    public Slider? ProgressSlider { get; set; }
    public Label? ProgressTilesText { get; set; }

    /// <summary>The first stands for the first milestone.</summary>
    public List<RatingStarBehaviour> RankStars { get; } = [];
    public SceneObject? LtfHolder { get; set; }
    public Label? LtfCountText { get; set; }
    public GraphController? AnimGraphController { get; set; }

    /// <summary>Nothing is hidden there any more.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>0 when all stars are won.</summary>
    public int FindsToNextStar { get; private set; }

    public void Init(MapIslandId mapIslandId)
    {
        Deinit();
        (_mapIslandId, _lastLtfCount) = (mapIslandId, 0);
        Refresh();
        RefreshLtfCount();
        RegisterEvent<MapIslandData.MapProgressChangedEvent>(OnMapProgressChangedEvent);
        RegisterEvent<MapIslandData.LtfCountChangedEvent>(OnLtfCountChangedEvent);
    }

    /// <summary>It is not shown any more.</summary>
    public void Deinit()
    {
        if (_mapIslandId == null)
            return;
        _mapIslandId = null;
        UnregisterEvent<MapIslandData.MapProgressChangedEvent>(OnMapProgressChangedEvent);
        UnregisterEvent<MapIslandData.LtfCountChangedEvent>(OnLtfCountChangedEvent);
    }

    protected override void OnDestroy() => Deinit();

    private void OnMapProgressChangedEvent(MapIslandData.MapProgressChangedEvent _) => Refresh();

    private void OnLtfCountChangedEvent(MapIslandData.LtfCountChangedEvent _) => RefreshLtfCount();

    private void Refresh()
    {
        var map = Context.GameModelContext.MapModelReadOnly;
        int current = map.GetCurrentTileProgressTotal(_mapIslandId!),
            // of an island, too, that nobody has found yet
            total =
                map.GetDestroyableTileProgressTotal(_mapIslandId!)
                + map.GetChestTileProgressTotal(_mapIslandId!)
                + map.GetArtifactPartTileProgressTotal(_mapIslandId!);
        float share = total == 0 ? 0 : (float)current / total;
        IsComplete = share >= 1;
        FindsToNextStar = 0;
        if (ProgressTilesText != null)
            ProgressTilesText.Text = $"{current} / {total}";
        if (ProgressSlider != null)
            ProgressSlider.Value = share;
        foreach (var milestone in Context.GameModelContext.Definitions.GetMapCompletionStarDefinitions(_mapIslandId!))
        {
            int index = milestone.StarProgression - 1;
            if (index < 0 || index >= RankStars.Count)
            {
                Log.Debug($"You are not have enought rank stars!!! RankStars.Count = {RankStars.Count},... index = {index}");
                continue;
            }
            float at = milestone.StarMilestone / 100f;
            if (ProgressSlider != null)
                StandAt((RectTransform)RankStars[index].Transform, at);
            SetStar(index, total > 0 && share >= at);
            if (share < at && FindsToNextStar == 0)
                FindsToNextStar = (int)MathF.Ceiling(at * total) - current;
        }
    }

    private static void StandAt(RectTransform star, float along) =>
        star.Set(
            star.Place with
            {
                AnchorMin = star.Place.AnchorMin with { X = along },
                AnchorMax = star.Place.AnchorMax with { X = along },
                Pivot = star.Place.Pivot with { X = .5f },
                Position = star.Place.Position with { X = 0 },
            }
        );

    public void SetStar(int starIndex, bool full) => RankStars[starIndex].Set(full);

    /// <summary>Where a star is seen in another part of the interface.</summary>
    public Vector2 StarPointToLocalPointInRectangle(int starIndex, RectTransform rect)
    {
        var point = rect.PointIn(new(((RectTransform)RankStars[starIndex].Transform).Center, 0));
        return new(point.X, point.Y);
    }

    private void RefreshLtfCount()
    {
        if (LtfHolder == null)
            return;
        int count = Context.GameModelContext.MapModelReadOnly.GetLtfCount(_mapIslandId!);
        LtfCountText!.Text = $"{count}";
        if (count >= 1)
        {
            LtfHolder.Active = true;
            AnimGraphController?.Send(count < _lastLtfCount ? "LtfCountDecreasedEvent" : "LtfCountIncreasedEvent", LtfHolder.Transform);
        }
        else if (_lastLtfCount < 1 || AnimGraphController == null)
            LtfHolder.Active = false;
        else
            AnimGraphController.Send("LtfCountDepletedEvent", LtfHolder.Transform);
        _lastLtfCount = count;
    }
}

public static class LocationProgressPieces
{
    /// <summary>All stars of an island, each at its place; a bar moves them to their milestones.</summary>
    public static void Stars(this LocationProgressBehaviour progress, UiBuilder ui, Func<int, Place> place)
    {
        for (int i = 0; i < MapCompletionStarDefinition.Stars; i++)
            progress.RankStars.Add(
                ui.Part<Image>($"Star {i + 1}", place(i), static s => (s.KeepAspect, s.Catches) = (true, false)).Object is var star
                    ? star.Add<RatingStarBehaviour>(r => r.Image = star.Get<Image>()!)
                    : null!
            );
    }

    /// <summary>The bar with its stars, and the number behind it.</summary>
    public static LocationProgressBehaviour IslandProgress(this UiBuilder ui, in Place place, bool hasNumber = true)
    {
        LocationProgressBehaviour progress = null!;
        ui.Box("Progress", place, p =>
        {
            progress = p.Object.Add<LocationProgressBehaviour>();
            float number = hasNumber ? 116 : 22;
            progress.ProgressSlider = p.Bar(Resource.Lampstones.Bar, Place.Fill(0, 10, number, 10));
            p.Box("Milestones", Place.Fill(0, 0, number, 0), m => progress.Stars(m, static _ => Place.Center(46, 46, 0, 2)));
            if (hasNumber)
                progress.ProgressTilesText = p.Label("", Styles.Strong, Place.Right(0, 88, 40), Align.Right);
        });
        return progress;
    }

    /// <summary>The same without a number, for a corner of the screen.</summary>
    public static LocationProgressBehaviour SmallIslandProgress(this UiBuilder ui, in Place place)
    {
        LocationProgressBehaviour progress = null!;
        ui.Box("Progress", place, p =>
        {
            progress = p.Object.Add<LocationProgressBehaviour>();
            progress.ProgressSlider = p.Bar(Resource.Lampstones.Bar, Place.Fill(4, 12, 14, 12), small: true);
            // pale, so that the stars to win stand out of it
            progress.ProgressSlider.Get<Image>()!.Picture = p.Picture("kit/trough-pale");
            p.Box("Milestones", Place.Fill(4, 0, 14, 0), m => progress.Stars(m, static _ => Place.Center(30, 30, 0, 1)));
        });
        return progress;
    }
}
