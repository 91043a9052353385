/*
 * Covers the view with a darkened cancel button and puts one confirming button over the place that
 * asked. Build leaves the layer inactive; Show fills it in, remembers the callbacks and plays the
 * entrance, and LateUpdate keeps the button on its target. Confirming and cancelling both go
 * through Hide before their callback runs, while a direct Hide calls neither. Buttons are switched
 * on when the entrance ends and off when the exit starts.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>
/// Asks once more: all goes dark but one button, which lies exactly over the place that asked. Any tap beside it means no.
/// </summary>
public sealed class FacilitiesConfirmationLayerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Button _cancelButton = null!,
        _confirmationButton = null!;
    private Label _label = null!;
    private ResourceBehaviour _labelValue = null!;
    private GraphController _graph = null!;
    private RectTransform _confirmButtonTarget = null!;
    private Action _onCancel = null!;

    internal static FacilitiesConfirmationLayerBehaviour Build(UiBuilder ui)
    {
        FacilitiesConfirmationLayerBehaviour layer = null!;
        ui.Part<Group>("Confirmation", Place.Fill(), null, l =>
        {
            layer = l.Object.Add<FacilitiesConfirmationLayerBehaviour>();
            layer._graph = l.Object.Add<GraphController>(g => g.Address = "Animations/Layer");
            layer._cancelButton = l.Fill(Inks.DimSpeech, Place.Fill(-600)).Object.Add<Button>();
            layer._cancelButton.SetClick(layer.Cancel);
            layer._confirmationButton = l.Brass("", Place.Center(230, 80), static () => { });
            layer._confirmationButton.Content!.Object.With(content =>
                content.Row(
                    Place.Fill(12, 0, 12, 0),
                    10,
                    row =>
                    {
                        layer._label = row.Label("", Styles.Button, Place.At(0, 0, 0, 40));
                        layer._label.Object.Add<LayoutItem>();
                        layer._labelValue = row.Price(Place.At(0, 0, 100, 40));
                    },
                    r => r.Align = Align.Center
                )
            );
        });
        // Stays off until Show, because LateUpdate needs a target that Show supplies.
        layer.Object.Active = false;
        return layer;
    }

    /// <param name="material">what it brings</param>
    public void Show(string confirmationLoca, MaterialVO? material, RectTransform confirmButtonTarget, Action onConfirm, Action onCancel)
    {
        Object.Active = true;
        // Taps do not count before the entrance is done, so a second tap right after the one that
        // asked is ignored.
        SetButtonsInteractability(false);
        _graph.Play(null, "Show", "Done", () => SetButtonsInteractability(true));
        _confirmButtonTarget = confirmButtonTarget;
        // Places the button at once instead of at the end of the frame; the target must be set
        // first.
        LateUpdate();
        Client.Texts.LocalizationBehaviour.Handle(_label, confirmationLoca);
        _labelValue.Object.Active = material != null;
        if (material is { } value)
        {
            // The amount is left out here, since the next line writes it with a plus: 50 becomes
            // "+50".
            _labelValue.Init(new ItemVO(ItemType.Material, value.Id, value.Amount), showAmount: false);
            _labelValue.SetText($"+{value.Amount}");
        }
        _confirmationButton.SetClick(() =>
        {
            Hide();
            onConfirm();
        });
        _onCancel = onCancel;
    }

    /// <summary>Whoever asked may move: the window takes another shape.</summary>
    protected override void LateUpdate()
    {
        // If the target is destroyed while the question stands, the button keeps its last size and
        // place.
        if (!_confirmButtonTarget.Object.Alive())
            return;
        _confirmationButton.Rect.Size = _confirmButtonTarget.Size;
        _confirmationButton.Rect.Position = new(_confirmButtonTarget.Center, 0);
    }

    public void Cancel()
    {
        // Cancel can also be called by other code than the button, so it checks for itself whether
        // the buttons work. During the entrance and the exit it does nothing.
        if (!_cancelButton.Interactable)
            return;
        Hide();
        _onCancel();
    }

    public void Hide()
    {
        SetButtonsInteractability(false);
        // Switched off when the exit has ended, or the animation would not be seen.
        _graph.Play(null, "Hide", "Done", () => Object.Active = false);
    }

    public void SetButtonsInteractability(bool value) => (_cancelButton.Interactable, _confirmationButton.Interactable) = (value, value);
}
