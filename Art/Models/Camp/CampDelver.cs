using Quarrymoor.Art.Models.People;
using Quarrymoor.Client.Framework;
using Quarrymoor.Model;
using Quarrymoor.Model.Pet;
using Quarrymoor.World;

namespace Quarrymoor.Art.Models.Camp;

/// <summary>The delver beside the fire. It comes to the camp once the player has found it, and wears the coat that they chose.</summary>
public sealed class CampDelver : ThornEngineBehavior<PresentationContext>
{
    /// <summary>None where nobody plays: it sits there as it is.</summary>
    private static GameModelContext? Model => Context?.GameModelContext;

    protected override void OnCreate()
    {
        if (Model == null)
            return;
        RegisterEvent<PetModel.PetActiveSkinChangedEvent>(OnDressed);
        Dress();
        Object.Active = Model.PetModelReadOnly.IsActive;
    }

    protected override void OnDestroy() => UnregisterEvent<PetModel.PetActiveSkinChangedEvent>(OnDressed);

    private void OnDressed(PetModel.PetActiveSkinChangedEvent _) => Dress();

    private void Dress()
    {
        if (Model!.PetModelReadOnly.PetSkinId is { } id && Model.Definitions.GetPetSkinDefinition(id) is { } coat)
            Object.Get<Figure>()!.Wear(Moor.Delver(coat.PetSkinAsset));
    }
}
