/*
 * Shows how far an achievement has come, as a row of stars and a bar with a number. Build creates
 * the stars, bar and text once, for the count of levels that the definitions hold; Init then fills
 * them from the session data. ShowSliderProgress and ShowStars can also be called alone, to show
 * values other than the stored ones.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Achievements;

/// <summary>A star for each level of an honour, and how far the next one is.</summary>
public sealed class LevelHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    private StarBehaviour[] _stars = [];
    private Slider _progressSlider = null!;
    private Label _progressText = null!;

    internal static LevelHolderBehaviour Build(UiBuilder ui, AchievementSessionData achievement)
    {
        LevelHolderBehaviour holder = null!;
        // One star per level row of this achievement. The row's length is fixed here, so Init
        // expects data of the same achievement.
        int levels = Context
            .GameModelContext.Definitions.Get<AchievementLevelDefinition>()
            .Count(l => l.AchievementId == achievement.AchievementDefinitionId);
        ui.Box("Levels", Place.Fill(), box => holder = box.Object.Add<LevelHolderBehaviour>(h =>
            {
                // Offsets count from the right edge, so the index is turned round. With 3 levels
                // the stars sit at 78, 46 and 14: the first level is leftmost, and 2 units part
                // neighbours of width 30.
                h._stars =
                [
                    .. Enumerable
                        .Range(0, levels)
                        .Select(i => StarBehaviour.Build(box, Place.TopRight(14 + 32 * (levels - 1 - i), 18, 30, 30))),
                ];
                h._progressSlider = box.Bar(
                    Resource.Lampstones.Bar,
                    new Place(new(0, 1), Vector2.One, new(0, 1), new(106, -101), new(-220, 14)),
                    small: true
                );
                h._progressText = box.Label("", Styles.Small with { Color = Inks.Ink }, Place.TopRight(18, 94, 88, 28), Align.Right);
            }));
        return holder;
    }

    public void Init(AchievementSessionData achievement)
    {
        var next = Context.GameModelContext.AchievementsModelReadOnly.GetAchievementLevelDefinition(achievement);
        // No next level means that there is no total to measure against, so bar and text are
        // hidden and keep their old values. The stars are set either way.
        _progressSlider.Object.Active = _progressText.Object.Active = next != null;
        if (next != null)
            ShowSliderProgress(achievement.ProgressAmount, next.ProgressAmount);
        ShowStars(achievement.Level);
    }

    /// <summary>What was done beyond it counts for the level after.</summary>
    public void ShowSliderProgress(int current, int total)
    {
        // 130 of 100 becomes 100/100 and a full bar. The cast below keeps 30 of 100 at 0.3, where
        // whole numbers would give 0. The total has to be above zero.
        current = Math.Min(current, total);
        _progressSlider.Value = (float)current / total;
        _progressText.Text = $"{current}/{total}";
    }

    public void ShowStars(int count)
    {
        // With 4 stars and a count of 2, the first two are full, the third is current and the last
        // is empty. A count equal to the length leaves no current star.
        for (int i = 0; i < _stars.Length; i++)
            _stars[i]
                .SetState(
                    i < count ? StarState.FULL
                    : i == count ? StarState.CURRENT
                    : StarState.EMPTY
                );
    }

    /// <summary>The one that was won last.</summary>
    public Transform GetCurrentStar(AchievementSessionData achievement) => _stars[achievement.Level - 1].Transform;
}
