using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Quests;

/// <summary>How far a line of the story has come: as it was before the quest that has just ended, and then one farther.</summary>
public sealed class StorylineProgressBehaviour : ThornEngineBehavior<PresentationContext>
{
    private int _completed,
        _total;

    public Label Name { get; set; } = null!;
    public Label Progress { get; set; } = null!;
    public Slider Bar { get; set; } = null!;

    public void InitPreviousProgress(QuestId questId)
    {
        var definitions = Context.GameModelContext.Definitions;
        var line = definitions.GetQuestDefinition(questId)!.QuestLineId;
        var quests = definitions.GetQuestDefinitionByQuestLineId(line);
        (_completed, _total) = (
            quests.Count(q => Context.GameModelContext.QuestsModelReadOnly.IsQuestCompleted(q.Id)),
            Math.Max(1, quests.Count)
        );
        LocalizationBehaviour.Handle(Name, definitions.GetQuestLineDefinition(line)?.NameLocaKey);
        Bar.Value = Math.Clamp((_completed - 1f) / _total, 0, 1);
        Progress.Text = $"{Math.Max(0, _completed - 1)} / {_total}";
    }

    public void AnimateNewProgressSlider(float duration) => Bar.ValueTo(MathF.Min(1, (float)_completed / _total), duration);

    public void SetNewProgressText() => Progress.Text = $"{Inks.Done.ToRichTextTag()}{_completed}</color> / {_total}";
}

public static class StorylinePieces
{
    public static StorylineProgressBehaviour Storyline(this UiBuilder ui, in Place place)
    {
        StorylineProgressBehaviour progress = null!;
        ui.Box("Storyline", place, s =>
        {
            var name = s.Label("", Styles.Strong with { Wraps = false }, new Place(new(0, 0), new(.38f, 1), new(0, .5f), default, default));
            var bar = s.Bar(Resource.Lunch.Bar, new Place(new(.4f, .5f), new(.86f, .5f), new(.5f), default, new(0, 28)));
            var count = s.Label("", Styles.Strong, new Place(new(.86f, 0), new(1, 1), new(1, .5f), default, default), Align.Right);
            progress = s.Object.Add<StorylineProgressBehaviour>(p => (p.Name, p.Bar, p.Progress) = (name, bar, count));
        });
        return progress;
    }
}
