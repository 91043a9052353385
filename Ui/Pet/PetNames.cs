using Quarrymoor.Client.Texts;
using Quarrymoor.Model.Pet;

namespace Quarrymoor.Ui.Pet;

public static class PetNames
{
    /// <summary>What people call it: until it has a name, what it is.</summary>
    public static string GetCallName(this IReadOnlyPetModel pet) =>
        string.IsNullOrEmpty(pet.PetName) ? LocalizationProvider.Translate("POPUP_PET") : pet.PetName;
}
