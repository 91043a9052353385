/*
 * Keeps the image on its own object showing the pet's active skin, or a fixed icon while the model
 * has no skin id. It looks the picture up anew when enabled and at either pet event.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Pet;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Pet;

/// <summary>A picture of the delver in the coat that it wears now.</summary>
public sealed class DelverPictureBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>Where that picture is found.</summary>
    public static string Address =>
        Context.GameModelContext.PetModelReadOnly.PetSkinId is { } coat
            ? Context.AssetManager.GetPetSkinSpritePath(coat).Path
            : "icons/delver";

    /// <summary>
    /// Refreshing here catches up with a change of skin that came while the picture was disabled
    /// and not registered.
    /// </summary>
    protected override void OnEnable()
    {
        RegisterEvent<PetModel.PetActivatedEvent>(OnActivated);
        RegisterEvent<PetModel.PetActiveSkinChangedEvent>(OnDressed);
        Refresh();
    }

    protected override void OnDisable()
    {
        UnregisterEvent<PetModel.PetActivatedEvent>(OnActivated);
        UnregisterEvent<PetModel.PetActiveSkinChangedEvent>(OnDressed);
    }

    private void OnActivated(PetModel.PetActivatedEvent _) => Refresh();

    private void OnDressed(PetModel.PetActiveSkinChangedEvent _) => Refresh();

    /// <summary>
    /// The object must carry an Image, as the result is used without a check.
    /// </summary>
    private void Refresh() => Object.Get<Image>()!.Picture = Host.Get<Assets>().Get<Picture>(Address);
}

internal static class DelverPicture
{
    /// <summary>
    /// Returns the same image, so the call fits into a chain.
    /// </summary>
    public static Image WearsItsCoat(this Image delver)
    {
        delver.Object.Add<DelverPictureBehaviour>();
        return delver;
    }
}
