/*
 * Writes the pet's name on its button if the name fits, and a localized text if not. OnCreate
 * finds the label and then listens to what can change the answer: the window's shape, the pet's
 * activation and its name. Each of them ends in Refresh, which decides afresh.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Pet;
using Quarrymoor.Ui.Pet;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>The way to the delver shows it as it is dressed, and bears its name once it has one that can be read there.</summary>
public sealed class PetButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Label _name = null!;

    protected override void OnCreate()
    {
        _name = Object.GetBelow<Label>(inactive: true)!;
        Object.Get<Button>()!.Content!.Object.GetBelow<Image>(inactive: true)!.WearsItsCoat();
        _name.Tags = false; // players think of every name
        // Another window shape can change the label's width, and with it whether the name fits.
        Object.Get<WindowShape>()!.Changed = _ => Refresh();
        RegisterEvent<PetModel.PetActivatedEvent>(OnActivated);
        RegisterEvent<PetModel.PetNameChangedEvent>(OnNamed);
        Refresh();
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<PetModel.PetActivatedEvent>(OnActivated);
        UnregisterEvent<PetModel.PetNameChangedEvent>(OnNamed);
    }

    private void OnActivated(PetModel.PetActivatedEvent _) => Refresh();

    private void OnNamed(PetModel.PetNameChangedEvent _) => Refresh();

    private void Refresh()
    {
        string name = Context.GameModelContext.PetModelReadOnly.PetName ?? "";
        // A missing name counts as empty, and a name exactly as wide as the label still fits.
        bool isRead = name != "" && TextLayout.Measure(name, _name.Style).X <= _name.Rect.Width;
        // This comes before the name is written, so that the name is the last text set.
        LocalizationBehaviour.Handle(_name, isRead ? null : "GUI310");
        if (isRead)
            _name.Text = name;
    }
}
