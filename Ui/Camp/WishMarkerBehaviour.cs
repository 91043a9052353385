using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Camp;

/// <summary>
/// The next thing that tallies buy in the camp, and its price: a tag below the sign of the house that has it, or at its door while the sign
/// is a bubble over the roof. In a tall window, where the bubbles of other houses are near, it takes the place of the sign, or moves a
/// little away from them. A tap on it is a tap on the house.
/// </summary>
public sealed class WishMarkerBehaviour : MarkerBaseBehaviour
{
    private const float AtDoor = -6,
        InsteadOfSign = 4;

    /// <summary>A little to the left: over the roof to the right of the kiln hangs another bubble.</summary>
    private static readonly Vector2 BelowSign = new(-38, -57),
        AwayFromOthers = new(24, 34);

    /// <summary>It lies over the sign, and the lower a marker is, the nearer.</summary>
    public static readonly Vector3 Nearer = new(0, -.01f, 0);

    public static readonly Template<WishMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/Wish", root =>
    {
        var marker = root.Add<WishMarkerBehaviour>();
        marker._tag = new UiBuilder(root)
            .Piece("price", Place.Center(116, 54), tag =>
            {
                marker._hangers = tag.Box("Hangers", Place.Fill(), box =>
                {
                    foreach (int side in new[] { -1, 1 })
                        box.Piece("hanger", Place.Corner(new(.5f, 1), new(side * 12, 22), new(10, 22)));
                }).Object;
                var word = Styles.Tip with { Color = Inks.Ink, Size = 20, Wraps = false, Least = 16 };
                marker._goods = tag.Label("", word, Place.Top(3, 110, 24), Align.Center);
                tag.Icon("icons/tallies", Place.Corner(new(.5f, 0), new(-28, 3), new(26, 26)));
                var number = Styles.Strong with { Wraps = false };
                marker._price = tag.Label("", number, Place.Corner(new(.5f, 0), new(18, 3), new(60, 28)), Align.Left);
                tag.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true)).SetClick(() => marker._house.Visit());
            })
            .Rect;
        return marker;
    });

    private RectTransform _tag = null!;
    private SceneObject _hangers = null!;
    private Label _goods = null!,
        _price = null!;
    private CampBaseBuildingBehaviour _house = null!;

    public void Init(Wish wish, CampBaseBuildingBehaviour house)
    {
        _house = house;
        LocalizationBehaviour.Handle(_goods, wish.GoodsKey);
        _price.Text = Styles.Thousands(wish.Price);
    }

    protected override void Update()
    {
        bool isTall = WindowShape.IsTall(Host),
            hasBubble = _house.Model.Waits;
        var at =
            isTall && hasBubble ? AwayFromOthers
            : isTall ? new(0, InsteadOfSign)
            : hasBubble ? new(0, AtDoor)
            : BelowSign;
        if (isTall && Transform.Position.X > Host.Get<Application>().Size.X / 2)
            at.X = -at.X; // the edge of the window is near
        _tag.AnchoredPosition = at;
        _hangers.Active = isTall || hasBubble;
        _tag.Object.Active = !Context.TutorialManager.IsTutorialActive(); // a lesson points at what lies below it
    }
}

/// <summary>Hangs the tag where it belongs, and looks again whenever something was bought, built or won.</summary>
public sealed class CampWishBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Wish? _wish;
    private WishMarkerBehaviour? _tag;
    private bool _mayHaveChanged = true;

    protected override void OnCreate()
    {
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        RegisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnBuilt);
    }

    /// <summary>Lunch buys nothing.</summary>
    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e) => _mayHaveChanged |= e.MaterialId != (int)MaterialIdEnum.ENERGY;

    private void OnBuilt(EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent _) => _mayHaveChanged = true;

    protected override void Update()
    {
        if (_mayHaveChanged)
            Look();
        _mayHaveChanged = false;
    }

    private void Look()
    {
        var wish = Wish.Next(Context);
        if (wish == _wish)
            return;
        Take();
        _wish = wish;
        if (
            wish == null
            || Object.AllBelow<CampBaseBuildingBehaviour>().Find(b => b.House == wish.House) is not { ComingSoon: false } house
        )
            return;
        _tag = Context.MarkerManager.CreateMarker<WishMarkerBehaviour>(
            house.Model.Door,
            isWorld: true,
            MarkerManager.MarkerLayer.BOTTOM,
            WishMarkerBehaviour.Nearer
        );
        _tag.Init(wish, house);
    }

    private void Take()
    {
        if (_tag?.Alive() == true)
            Context?.MarkerManager.DestroyMarker(_tag);
        _tag = null;
    }

    protected override void OnDestroy()
    {
        Take();
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<EnergyBarModel.EnergyCapacityOrRegenerationChangedEvent>(OnBuilt);
    }
}
