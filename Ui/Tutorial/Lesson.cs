using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>A lesson as it is written down: when it begins, and what each of its steps does.</summary>
/// <param name="id">of its row in the table tutorial_sequence</param>
public sealed class Lesson(string id, TutorialTriggerBehaviour begins, params TutorialActionBehaviourBase[][] steps)
{
    public string Id => id;

    public void AddTo(SceneObject holder) => holder.Add(id, lesson =>
        {
            lesson.Add<TutorialSequenceBehaviour>(s => s.SequenceId = id);
            lesson.Add(begins);
            for (int i = 0; i < steps.Length; i++)
                lesson.Add($"{id} {i + 1}", step =>
                {
                    foreach (var action in steps[i])
                    {
                        step.Add(action);
                        action.Enabled = false;
                    }
                    step.Active = false;
                });
        });
}
