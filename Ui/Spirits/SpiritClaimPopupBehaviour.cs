/*
 * Presents the spirit that a lantern has brought, on a sheet below the open doors. Build lays out
 * rays, lantern and sheet, each with a second place for tall windows. Init fills them for one
 * SummonedSpirit, tells a waiting lesson that the popup is open and starts animation and sound.
 * OnClose stops the animation, runs the caller's Closed action once and, if a lesson was running
 * at the opening, closes the summoning popup as well.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Spirits;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Somebody has come out of a lantern.</summary>
public sealed record SummonedSpirit(SpiritBoxId BoxDefinitionId, SpiritId SpiritId, int Amount, Action? Closed)
    : IShownBy<SpiritClaimPopupBehaviour>;

/// <summary>The doors of a lantern swing open, and there it is: who it is, and what it does for lunch.</summary>
public sealed class SpiritClaimPopupBehaviour : PopupOf<SummonedSpirit>
{
    private Image _rays = null!,
        _doors = null!,
        _spiritImage = null!;
    private RarityStonesBehaviour _stones = null!;
    private Label _spiritNameText = null!,
        _descText = null!,
        _placeText = null!;
    private SpiritWorthBehaviour _worth = null!;
    private GraphController _animGraphController = null!;
    /// <summary>
    /// Held from Init to OnClose and then cleared; null when the caller has nothing to do
    /// afterwards.
    /// </summary>
    private Action? _onCloseCallback;
    private bool _isLesson;

    protected override Vector4 Veil => Inks.Dim with { W = .78f };

    protected override void Build(UiBuilder ui)
    {
        _animGraphController = ui.Object.Add<GraphController>(static g => g.Address = "Animations/SpiritClaim");
        _rays = ui.Image("art/rays", Place.Center(1280, 1280, 0, 110)).Tall(Place.Center(1280, 1280, 0, 190));
        (_rays.Object.Name, _rays.Catches) = ("Rays", false);
        // In a tall window the lantern hangs 244 lower, at 252 instead of 8. The rays and the
        // sheet have tall places of their own, so moving one of the three means checking the
        // others in both shapes.
        ui.Box("Lantern", Place.Top(8, 522, 383), lantern =>
            {
                lantern.Rope(0, 400).Color = new(1, .85f, .5f, 1);
                lantern.Image("art/lantern-light", Place.Fill()).Catches = false;
                _doors = lantern.Image("art/lantern-open", Place.Fill());
                _doors.Catches = false;
                _spiritImage = lantern.Part<Image>("Spirit", Place.Center(176, 176, 0, -40), static i =>
                    (i.KeepAspect, i.Catches) = (true, false)
                );
            })
            .Object.Add<WindowShape>(static s => (s.Wide, s.Tall) = (Place.Top(8, 522, 383), Place.Top(252, 522, 383)));
        var sheet = ui.Paper(608, 338, "GUI133", paper =>
        {
            paper.Row(
                Place.Top(38, 560, 44),
                20,
                row =>
                {
                    _spiritNameText = row.Label("", Styles.Heading with { Size = 38 }, Place.At(0, 0, 0, 44));
                    _spiritNameText.Object.Add<LayoutItem>();
                    _stones = RarityStonesBehaviour.Build(row);
                },
                static r => r.Align = Align.Center
            );
            _descText = paper.Label(
                "",
                Styles.Body with
                {
                    Color = Inks.SoftInk,
                    Wraps = false,
                    Least = 16,
                },
                Place.Top(84, 560, 34),
                Align.Center
            );
            _worth = SpiritWorthBehaviour.Build(paper, Place.Top(130, 540, 62));
            _placeText = paper.Label("", Styles.Small with { Wraps = false, Least = 14 }, Place.Top(200, 560, 30), Align.Center);
            paper.Brass("SPIRIT_COME_IN", Place.Bottom(20, 320, 78), OnClosePopup, main: true).Named("spirit_take");
        });
        sheet.Object.Name = "Sheet";
        // Sets the place for wide windows; the next line gives the one for tall windows, five
        // units higher.
        sheet.Rect.AnchoredPosition = new(0, -181);
        sheet.Tall(Place.Center(608, 338, 0, -176));
    }

    protected override void Init(SummonedSpirit summoned)
    {
        // The id must belong to a known spirit: the result is used without a null check.
        var spirit = Context.GameModelContext.Definitions.GetSpiritDefinition(summoned.SpiritId)!;
        var name = LocalizationBehaviour.Handle(_spiritNameText, spirit.NameLocaKey);
        // Developers see the id behind the name, as in "Name [12]"; players get the name alone.
        if (Context.GameModelContext.IsDeveloperMode)
            name.AddSuffix($" [{spirit.Id}]");
        LocalizationBehaviour.Handle(_descText, spirit.DescLocaKey);
        _stones.Init(spirit.Rarity);
        Context.AssetManager.SetCatalogSpriteAsync(_spiritImage, Context.AssetManager.GetSpiritSpritePath(spirit.Id).Large);
        _rays.Color = RarityColorsConfig.GetRarityColor(spirit.Rarity) with { W = .5f };
        // The doors share one picture for all lanterns, and the tint from MetalOf makes the
        // difference. It needs the box the spirit came from, not just the spirit.
        _doors.Color = Context.GameModelContext.Definitions.Get<SpiritBoxDefinition>(summoned.BoxDefinitionId.Id).MetalOf();
        _worth.Init(spirit);
        _placeText.Text = LocalizationProvider.Translate("SPIRIT_HELPS", KilnPlaces.Next(Context.GameModelContext));
        // Read before the event below, since a lesson can wait for that event and move on. It is
        // kept in a field because OnClose has to know how things stood at the opening.
        _isLesson = Context.TutorialManager.ActiveSequence != null; // it leads to the kiln itself
        Context.EventAggregator.Trigger(new TutorialSummoningSpiritClaimOpenedEvent());
        _onCloseCallback = summoned.Closed;
        // Stopped first, so that the entrance starts afresh when the popup is filled again.
        _animGraphController.Stop();
        _animGraphController.Run("Input");
        Context.SoundManager.PlayOneShotUI("sounds-ui/arrival.asset");
    }

    protected override void OnClose()
    {
        _animGraphController.Stop();
        // The field is cleared before the call. If the action opens this popup again, Init may
        // store a new callback without having it wiped here, and a second OnClose won't run the
        // old one twice.
        var closed = _onCloseCallback;
        _onCloseCallback = null;
        closed?.Invoke();
        // Comes after the callback, so the caller's action still finds the summoning popup as it
        // was.
        if (_isLesson) // which goes on in the camp
            Context.PopupManager.Close<SpiritSummoningPopupBehaviour>();
    }
}
