/*
 * Builds the card of a spirit place with one face for each situation and leaves the switching to a
 * state machine. Build adds the components to the given object, then BuildFaces creates the faces
 * and fills the fields for spirit, price and fame on the way. It registers one state for each
 * value of State, named after it, which shows its own face and hides the others. Those fields are
 * thus set whichever state is active, and can be filled while their face is hidden.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Ui.Spirits;

/// <summary>How the card looks: a card when somebody is on it, else a niche in the wall of the kiln.</summary>
public sealed partial class SpiritItemBehaviour
{
    private StateMachineComponent _stateMachine = null!;
    private GraphController _graph = null!;
    private SpiritPanelBehaviour _spirit = null!;
    private MultiMaterialBuyButtonBehaviour _price = null!;
    private Label _fameText = null!;
    private Image _notification = null!,
        _strongest = null!;

    public Button HitButton { get; private set; } = null!;

    internal static SpiritItemBehaviour Build(UiBuilder ui)
    {
        var item = ui.Object.Add<SpiritItemBehaviour>();
        item._graph = ui.Object.Add<GraphController>(static g => g.Address = "Animations/SpiritCard");
        // Fully transparent, so it draws nothing, but unlike the mark below its Catches isn't
        // turned off.
        ui.Object.Add<Image>(static i => i.Color = Vector4.Zero);
        item._stateMachine = ui.Object.Add<StateMachineComponent>();
        item.BuildFaces(ui);
        item._notification = ui.Mark("!");
        item._notification.Catches = false;
        item.HitButton = ui.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true));
        item.HitButton.SetClick(item.OnItemClick);
        return item;
    }

    private void BuildFaces(UiBuilder ui)
    {
        var text = Styles.Strong with { Size = 22, Color = Inks.Cream };
        // The callbacks do more than draw: they also assign _spirit, _strongest, _price and
        // _fameText. Dropping a face leaves its fields null.
        var faces = new Dictionary<State, SceneObject>
        {
            [State.Spirit] = ui.Box("Spirit", Place.Fill(), face =>
            {
                // Starts invisible with W at 0.
                face.Part<Image>("Glow", Place.Fill(-48), i =>
                    (i.Picture, i.Color, i.Catches) = (face.Picture("art/glow"), Inks.Glow with { W = 0 }, false)
                );
                _spirit = face.SpiritCard(Place.Fill());
                _strongest = face.Icon("icons/star", Place.At(8, 8, 36, 36));
                _strongest.Object.Active = false;
            }).Object,
            [State.AddSpirit] = Niche(ui, niche =>
            {
                // Leads to the same OnItemClick as the button over the whole card.
                niche.Brass("", Place.Top(42, 68, 70), OnItemClick, "icons/plus").Named("kiln_add").Object.Name = "Plus";
                niche.Text("KILN_ADD", text, Place.Bottom(26, 160, 52), Align.Center);
            }),
            [State.BuySlot] = Niche(ui, niche =>
            {
                niche.Text("FACILITY_NEW_PLACE", text, Place.Top(40, 160, 52), Align.Center);
                _price = niche.BuyButton(Place.Bottom(18, 148, 60), prices: 1).Named("kiln_place");
            }),
            [State.Locked] = Niche(ui, niche =>
            {
                niche.Icon("icons/lock", Place.Top(38, 60, 60));
                niche.Icon("icons/word", Place.At(46, 118, 40, 40));
                _fameText = niche.Label("", text with { Size = 28 }, Place.At(92, 118, 76, 40));
            }),
            [State.FreeSlot] = Niche(ui, niche => niche.Text("FACILITY_EMPTY", text, Place.Fill(12), Align.Center)),
        };
        // BuySlot, for instance, enables its niche and disables the other four faces. A state
        // without an entry in faces enables nothing, and since no face equals null, it disables
        // them all. The enum's name is the state's name, so renaming a value renames the state
        // too.
        foreach (var state in Enum.GetValues<State>())
            _stateMachine.MainStates.Add(
                new($"{state}")
                {
                    ObjectsToEnable = faces.TryGetValue(state, out var face) ? [face] : [],
                    ObjectsToDisable = [.. faces.Values.Where(f => f != face)],
                }
            );
    }

    private static SceneObject Niche(UiBuilder ui, Action<UiBuilder> content) => ui.Piece("niche", Place.Fill(), content).Object;
}
