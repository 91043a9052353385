using Quarrymoor.Model.Framework;

namespace Quarrymoor.Ui.Spirits;

// What a lesson can wait for in the kiln and at the lantern ring.
public readonly record struct TutorialEnergyTankSelectSlotEvent : IEvent;

public readonly record struct TutorialEnergyTankSelectSpiritEvent : IEvent;

public readonly record struct TutorialEnergyTankSpiritConfirmEvent : IEvent;

public readonly record struct TutorialSummoningSpiritClaimOpenedEvent : IEvent;

public readonly record struct TutorialSummoningSpiritPopupClosedEvent : IEvent;
