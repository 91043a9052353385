/*
 * Shows one laboratory slot as a kettle on a card and lets the player brew its recipe. Init stores
 * the slot id, then Refresh reads the slot from the model and picks one of four states, and Show
 * brings up the content of that state. Slot and material events lead back to Refresh, so no slot
 * data is kept here. A brew stops the listening, has the collect command run, plays the animation
 * and then listens again. Init must come before any Refresh, because the id is null until then.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Laboratory;

/// <summary>One kettle, and below it what it is about: the recipe, the time until the next one, or the level that it waits for.</summary>
public sealed class LaboratorySlotBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const string LABORATORY_SLOT_STATE_LOCKED = "locked",
        LABORATORY_SLOT_STATE_COUNTER = "counter",
        LABORATORY_SLOT_STATE_DETAIL = "detail",
        LABORATORY_SLOT_STATE_GENERATE = "generate";

    /// <summary>
    /// The root object of each state's content under its state name. BuildCard fills it and Show
    /// walks through it, so a new state needs an entry here to be seen.
    /// </summary>
    private readonly Dictionary<string, SceneObject> _states = [];
    private GraphController _animGraphController = null!;
    private Image _card = null!,
        _kettle = null!,
        _steam = null!,
        _glow = null!;
    private Label _levelLockedText = null!;
    private TimerBehaviour _timer = null!;
    private Stack _resourceContent = null!,
        _rewardContent = null!;
    private Button _craftButton = null!;
    private LaboratorySlotId _laboratorySlotId = null!;
    /// <summary>
    /// Keeps registering and unregistering in pairs, since Init, a brew and OnDisable all switch
    /// the listening on or off.
    /// </summary>
    private bool _isListening;

    public string State { get; private set; } = "";

    private static GameModelContext Model => Context.GameModelContext;

    // ---- how it looks: the kettle stands on the card, in a tall window beside what it tells

    internal static LaboratorySlotBehaviour Build(UiBuilder ui, in Place place, in Place tall)
    {
        // Assigned inside the callback of Box; the return below relies on that callback having run
        // by then.
        LaboratorySlotBehaviour slot = null!;
        ui.Box("Kettle", place, box =>
        {
            slot = box.Object.Add<LaboratorySlotBehaviour>();
            slot._animGraphController = box.Object.Add<GraphController>(g => g.Address = "Animations/Kettle");
            slot.BuildCard(box);
        });
        return slot.Tall(tall);
    }

    private void BuildCard(UiBuilder ui)
    {
        _glow = ui.Image("art/glow", Place.Top(-230, 480, 380)).Tall(Place.Left(-130, 480, 380));
        (_glow.Color, _glow.Catches) = (Tint.Of(0xFFD98A, .7f), false);
        _card = ui.Piece("card", Place.Fill());
        _steam = ui.Image("art/steam", Place.Top(-176, 120, 100)).Tall(Place.Left(52, 120, 100) with { Position = new(52, 106) });
        (_steam.Catches, _steam.Object.Name) = (false, "Steam");
        _kettle = ui.Part<Image>("Picture", Place.Top(-136, 184, 166), i => (i.KeepAspect, i.Catches) = (true, false))
            .Tall(Place.Left(16, 184, 166));
        // Makes the group for one state and files it under the same constant that Show compares
        // with. In the tall layout the content is inset by 196, which leaves room for the kettle
        // beside it.
        void Shows(string state, Action<UiBuilder> content) =>
            _states[state] = ui.Part<Group>(state, Place.Fill(), null, content).Tall(Place.Fill(196, 0, 0, 0)).Object;

        Shows(LABORATORY_SLOT_STATE_LOCKED, s =>
        {
            s.Icon("icons/lock", Place.Top(108, 96, 96));
            _levelLockedText = s.Label("", Styles.Strong, Place.Top(224, 320, 40), Align.Center);
        });
        Shows(LABORATORY_SLOT_STATE_COUNTER, s =>
        {
            s.Text("KETTLE_NEXT", Styles.Strong, Place.Top(60, 320, 40), Align.Center);
            s.Icon("icons/clock", Place.Top(120, 80, 80));
            var time = s.Label("", Styles.Number with { Size = 40 }, Place.Top(214, 320, 50), Align.Center);
            s.Text("KETTLE_THINKS", Styles.Small with { Wraps = true }, Place.Top(278, 320, 56), Align.Center);
            // The timer writes the remaining time into this label; it stays empty until Refresh
            // starts the timer.
            _timer = s.Object.Add<TimerBehaviour>(t => t.Label = time);
        });
        Shows(LABORATORY_SLOT_STATE_DETAIL, s =>
        {
            // Both rows are built empty, because their items depend on the recipe. ShowRecipe
            // fills them.
            _resourceContent = s.Row(Place.Top(44, 340, 108), 10, static _ => { }, static r => r.Align = Align.Center)
                .Tall(Place.Top(22, 390, 108));
            s.Icon("icons/next", Place.Center(28, 28, 0, 17)).Tall(Place.Center(28, 28, 0, 22)).Transform.LocalRotation = Space.Turn(
                0,
                0,
                -90
            );
            _rewardContent = s.Row(Place.Top(192, 340, 60), 24, static _ => { }, static r => r.Align = Align.Center)
                .Tall(Place.Top(166, 390, 56));
            _craftButton = s.Brass("KETTLE_BREW", Place.Bottom(18, 300, 84), OnCraftClick, main: true);
        });
        Shows(LABORATORY_SLOT_STATE_GENERATE, static s =>
            s.Text("KETTLE_THINKS", Styles.Body with { Color = Inks.SoftInk }, Place.Center(320, 80), Align.Center)
        );
    }

    private void Show(string state)
    {
        State = state;
        // State names are unique keys, so showing one state hides the others in the same pass.
        foreach (var (name, content) in _states)
            content.Active = name == state;
        // Only two states have a look of their own. The counter and generate states are neither
        // awake nor cold, so both fall through to the white card and the sleeping kettle.
        bool isAwake = state == LABORATORY_SLOT_STATE_DETAIL,
            isCold = state == LABORATORY_SLOT_STATE_LOCKED;
        (_steam.Object.Active, _glow.Object.Active) = (isAwake, isAwake);
        _card.Color =
            isAwake ? Inks.Leads
            : isCold ? Tint.Of(0xD9CDB4)
            : Inks.White;
        Object.With(ui =>
            _kettle.Picture = ui.Picture(
                isAwake ? "art/kettle-on"
                : isCold ? "art/kettle-off"
                : "art/kettle-asleep"
            )
        );
    }

    // ---- what it tells

    public void Init(LaboratorySlotId laboratorySlotId)
    {
        // The id has to be in place before Refresh, which looks the slot up by it. Init may come
        // again at a later opening, so an animation that still runs is stopped before the state is
        // drawn.
        _laboratorySlotId = laboratorySlotId;
        _animGraphController.Stop();
        Refresh();
        RegisterListeners();
    }

    public void Refresh()
    {
        // The order of the checks matters. A slot missing from the model counts as locked, so the
        // later branches can use it without a null check. A collected recipe is tested before the
        // time lock and therefore shows no countdown, even if the slot is locked by time as well.
        var model = Model.LaboratorySlotModelReadOnly;
        var slot = model.GetSlot(_laboratorySlotId);
        if (slot == null || model.IsLockedByLevel(slot))
        {
            Show(LABORATORY_SLOT_STATE_LOCKED);
            // The level comes from the definition and not from the slot, because the slot may be
            // null here.
            LocalizationBehaviour.Handle(
                _levelLockedText,
                "GUI006",
                Model.Definitions.GetLaboratorySlotDefinition(_laboratorySlotId).MinLevel
            );
        }
        else if (slot.IsRecipeCollected)
            Show(LABORATORY_SLOT_STATE_GENERATE);
        else if (model.IsLockedByTime(slot))
        {
            Show(LABORATORY_SLOT_STATE_COUNTER);
            // The timer gets Refresh as its callback, so the next state is chosen from the model
            // again and not assumed to be the recipe.
            _timer.Init(slot.RecipeAvailableFrom, onCountdown: Refresh);
        }
        else
            ShowRecipe(slot);
    }

    private void ShowRecipe(LaboratorySlotData slot)
    {
        // Sent only while the recipe is not yet marked as presented, so redrawing a marked one
        // sends nothing.
        if (!slot.IsRecipePresented)
            Model.Process(new LaboratoryPresentRecipeInput(slot.DefinitionId), GameModelContext.CommandProcessorType.Server);
        Show(LABORATORY_SLOT_STATE_DETAIL);
        // ShowRecipe runs again at every refresh that finds a recipe. Without this clearing, each
        // material event would add a second set of items to the rows.
        foreach (var row in new[] { _resourceContent, _rewardContent })
            row.Object.DestroyChildren();
        foreach (var item in Seen(slot.Resources))
            _resourceContent.Object.With(row => row.Piece("inset", Place.At(0, 0, 116, 108), inset =>
                {
                    var icon = inset.Part<Image>("Icon", Place.Top(8, 62, 62), i => (i.KeepAspect, i.Catches) = (true, false));
                    var amount = inset.Label("", Styles.Strong with { Wraps = false, Least = 14 }, Place.Bottom(4, 108, 32), Align.Center);
                    var color = amount.Object.Add<MaterialTextColorBehaviour>(static c => c.IgnoreMaterialColor = true);
                    var resource = inset.Object.Add<ResourceBehaviour>(r =>
                        (r.TextLabel, r.Image, r.MaterialTextColor) = (amount, icon, color)
                    );
                    // The amount is left out here because the text is set below to what is owned
                    // against what is needed.
                    resource.Init(item, showAmount: false);
                    int owned = Model.MaterialsModelReadOnly.GetMaterialAmount(item.Value);
                    // With 3 owned and 5 needed the text is "3 / 5" in the colour for too little;
                    // with 5 owned it keeps its usual colour. Developer mode adds the id of the
                    // material in brackets.
                    resource.SetText(Model.IsDeveloperMode ? $"{owned} / {item.Amount} [{item.Value}]" : $"{owned} / {item.Amount}");
                    if (owned < item.Amount)
                        resource.SetNotEnoughColor();
                }));
        foreach (var item in Seen(slot.Rewards))
            _rewardContent.Object.With(row =>
                row.Price(Place.At(0, 0, 100, 40), Styles.Number with { Size = 36 }).Init(item, showAmount: true)
            );
        // OnCraftClick hides the button, and this brings it back once a recipe is shown again,
        // after a refused brew too.
        _craftButton.Object.Active = true;
    }

    /// <summary>
    /// Filters only what is drawn. The check of the price and the giving of rewards in OnCraftClick
    /// use the full lists, so an item hidden here still counts there.
    /// </summary>
    private static IEnumerable<ItemVO> Seen(RewardVO items) => items.All.Where(static i => Model.MaterialsModelReadOnly.CanBeShown(i));

    // ---- what it makes

    private void OnCraftClick()
    {
        // The button belongs to the detail state, which Refresh shows only for a slot that exists;
        // hence no null check.
        var slot = Model.LaboratorySlotModelReadOnly.GetSlot(_laboratorySlotId)!;
        // Leaves before anything is switched off, so the button stays and the amounts keep
        // following the material events while the player looks for what is missing.
        if (!Model.MaterialsModelReadOnly.HasEnough(slot.Resources))
        {
            Context.PopupManager.Open(new MissingPrice(slot.Resources));
            return;
        }
        // Hidden before the command can run, so that a second tap cannot start another brew during
        // the animation.
        _craftButton.Object.Active = false;
        UnregisterListeners(); // the recipe stays in sight until it is made
        // The collect command is handed over as a callback, not run on this line. The result
        // decides between the animation and the refusal.
        bool isMade = Context.Give(
            slot.Rewards.All,
            _rewardContent.Rect.Center,
            () => Model.Process(new LaboratoryCollectRecipeInput(_laboratorySlotId), GameModelContext.CommandProcessorType.Server),
            isShownFirst: true
        );
        // Both branches must end in ListenAgain, at the end of the animation or at once. Otherwise
        // the slot would stay deaf and without its button until the next Init.
        if (isMade)
            _animGraphController.Play(_kettle.Transform, "StartAnimation", "OnComplete", ListenAgain);
        else
        {
            Context.TellRefused();
            ListenAgain();
        }
    }

    private void ListenAgain()
    {
        // Events that came during the brew were not heard, so the Refresh after registering
        // catches up with the model.
        RegisterListeners();
        Refresh();
    }

    // ---- whom it listens to

    public void RegisterListeners()
    {
        // Makes a repeated call harmless: Init may run while the slot already listens, and a
        // second registration would refresh twice for each event.
        if (_isListening)
            return;
        _isListening = true;
        RegisterEvent<LaboratorySlotModel.LaboratorySlotChangedEvent>(OnSlotChanged);
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
    }

    public void UnregisterListeners()
    {
        if (!_isListening)
            return;
        _isListening = false;
        UnregisterEvent<LaboratorySlotModel.LaboratorySlotChangedEvent>(OnSlotChanged);
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
    }

    private void OnSlotChanged(LaboratorySlotModel.LaboratorySlotChangedEvent _) => Refresh();

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent _) => Refresh();

    /// <summary>
    /// A hidden slot does not redraw itself. Enabling alone does not bring the listening back; Init
    /// does.
    /// </summary>
    protected override void OnDisable() => UnregisterListeners();
}
