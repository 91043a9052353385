using Quarrymoor.Client.Framework;
using Quarrymoor.Model.Pet;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Hud;

/// <summary>The way to the delver is there as soon as it has come out of Pell's wheel.</summary>
public sealed class PetButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    protected override void OnCreate()
    {
        RegisterEvent<PetModel.PetActivatedEvent>(OnActivated);
        Refresh();
    }

    protected override void OnDestroy() => UnregisterEvent<PetModel.PetActivatedEvent>(OnActivated);

    private void OnActivated(PetModel.PetActivatedEvent _) => Refresh();
    private void Refresh() => Object.Active = Context.GameModelContext.PetModelReadOnly.IsActive;
}
