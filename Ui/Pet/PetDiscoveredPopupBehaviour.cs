/*
 * Shows one popup with two faces on the same paper: a greeting for a delver that has just come,
 * and a form that asks for its name. Build makes both holders, and Init picks one from
 * FoundPet.IsKnown; the button of the greeting leads on to the form. What is typed is checked at
 * each change and once more on confirming, with ValidateInput deciding both times. A good name
 * goes to the model as a PetRenameInput, and the popup closes when that is accepted.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Pet;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Pet;

/// <summary>The delver has come out of Pell's wheel.</summary>
/// <param name="IsKnown">it only gets another name</param>
public sealed record FoundPet(bool IsKnown = false) : IShownBy<PetDiscoveredPopupBehaviour>;

/// <summary>Tells who has come, and asks for its name.</summary>
public sealed class PetDiscoveredPopupBehaviour : PopupOf<FoundPet>
{
    private Label _headerText = null!,
        _petNameErrorText = null!;
    private SceneObject _discoveredHolder = null!,
        _renameHolder = null!;
    private TextField _petNameInput = null!;
    private Button _closeButton = null!;
    private GraphController _animGraphController = null!;

    /// <summary>
    /// Read from the model at each use, so it follows a rename. A missing name becomes "", which
    /// the text field and the comparison in RenameButtonClick can take as it is.
    /// </summary>
    private static string PetName => Context.GameModelContext.PetModelReadOnly.PetName ?? "";

    protected override void Build(UiBuilder ui) => ui.Paper(620, 480, null, paper =>
        {
            _headerText = paper.Sign("GUI242", new(0, 0));
            _discoveredHolder = paper
                .Box("Discovered", Place.Fill(), found =>
                {
                    found.Icon("icons/delver", Place.Top(52, 184, 184)).WearsItsCoat();
                    found.Text("GUI243", Styles.Body, Place.Fill(48, 248, 48, 124), Align.Center);
                    found.Brass("GUI245", Place.Bottom(28, 300, 84), DiscoveredButtonClick, main: true);
                })
                .Object;
            _renameHolder = paper
                .Box("Rename", Place.Fill(), rename =>
                {
                    rename.Icon("icons/delver", Place.Top(52, 128, 128)).WearsItsCoat();
                    // The callback ignores its argument: RenameButtonClick reads the field itself,
                    // so this way and the brass button end in the same check.
                    _petNameInput = rename.Field(Place.Top(200, 420, 72), "", _ => RenameButtonClick());
                    _petNameInput.MostLetters = 2 * PetModel.MaxPetNameLength; // who types on is told that it is too long
                    _petNameInput.Changed = OnPetNameInputChanged;
                    _petNameErrorText = rename.Label(
                        "",
                        Styles.Strong with
                        {
                            Color = Inks.TooDear,
                            Wraps = false,
                        },
                        Place.Top(286, 540, 36),
                        Align.Center
                    );
                    _animGraphController = _petNameErrorText.Object.Add<GraphController>(static g => g.Address = "Animations/Pet");
                    rename.Brass("GUI246", Place.Bottom(28, 300, 84), RenameButtonClick, main: true);
                })
                .Object;
            _closeButton = paper.Close(Place.TopRight(-20, -24, 64, 64), OnClosePopup);
        });

    protected override void Init(FoundPet found)
    {
        if (found.IsKnown)
            ShowRename();
        else
            ShowDiscovered();
    }

    public void ShowDiscovered() => Show("GUI242", isRename: false);

    public void ShowRename()
    {
        _petNameInput.Text = PetName;
        Show("GUI244", isRename: true);
        // Has to follow the new text and not precede it, or a complaint about an empty name could
        // be left standing.
        UpdatePetNameErrorText(null); // nobody is told off before they have begun
        Write();
        _petNameInput.Mark();
    }

    /// <summary>
    /// Puts the input on the name field, when the form appears and again after a refused name, so
    /// that the player can go on typing.
    /// </summary>
    private void Write() => Host.Get<InterfaceInput>().Select(_petNameInput.Object);

    /// <summary>
    /// Both faces pass through here, also when an open popup turns from the greeting to the form.
    /// One flag sets both holders, so exactly one is active. The cross comes with the form; on the
    /// greeting, the brass button leads on.
    /// </summary>
    private void Show(string header, bool isRename)
    {
        BeginFresh();
        LocalizationBehaviour.Handle(_headerText, header);
        _discoveredHolder.Active = !isRename;
        _renameHolder.Active = isRename;
        _closeButton.Object.Active = isRename;
    }

    /// <returns>what is wrong with it; null: nothing</returns>
    public static string? ValidateInput(string petName) =>
        PetModel.IsName(petName) ? null : LocalizationProvider.Translate(string.IsNullOrWhiteSpace(petName) ? "GUI255" : "GUI256");

    private void OnPetNameInputChanged(string petName) => UpdatePetNameErrorText(ValidateInput(petName));

    private void UpdatePetNameErrorText(string? error) => _petNameErrorText.Text = error ?? "";

    private void DiscoveredButtonClick() => ShowRename();

    /// <summary>
    /// A refused name keeps the popup open, shakes the error and gives the field back. An unchanged
    /// name closes it without a command, because the comparison stands before Context.Do; a changed
    /// one closes it if Do returns true.
    /// </summary>
    private void RenameButtonClick()
    {
        string name = _petNameInput.Text;
        string? error = ValidateInput(name);
        UpdatePetNameErrorText(error);
        if (error != null)
        {
            _animGraphController.Run("ShakeErrorText");
            Write();
        }
        else if (name == PetName || Context.Do(new PetRenameInput(name)))
            OnClosePopup();
    }
}
