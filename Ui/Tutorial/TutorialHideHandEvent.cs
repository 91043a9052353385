using Quarrymoor.Model.Framework;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>The player has taken what a hand may have pointed at; lessons can wait for it.</summary>
public readonly record struct TutorialHideHandEvent : IEvent;
