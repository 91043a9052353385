using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Map;

/// <summary>
/// Something written on the map. Half a sign at the edge of the window, or under the bar, says nothing and looks like a fault: at the lower
/// edge it rises over its island, as long as that is seen.
/// </summary>
public abstract class MapSignBehaviour : MarkerBaseBehaviour
{
    /// <summary>What the widest reaches to both sides, and the longest up.</summary>
    private const float Half = 89,
        Head = 30;

    /// <summary>The bar, and the tag that may hang on it.</summary>
    private const float Bar = 128;

    /// <summary>The least height of a sign with all that hangs below it, and how far it may rise.</summary>
    private const float Lowest = 66,
        LowestInTall = 232,
        Rises = 200;

    /// <summary>At the left the quest and the puzzle of the day, at the right the name of the chapter and the good word.</summary>
    private const float Cards = 304,
        Name = 350;

    protected override void Update()
    {
        if (Host.Get<Cameras>().Main is not { } camera)
            return;
        var window = Host.Get<Application>().Size;
        float scale = Canvas.ScaleFor(window);
        var (at, size) = (camera.ToScreen(GetOwnerPosition()) / scale, window / scale);
        float missing = MathF.Max(0, (size.Y > size.X ? LowestInTall : Lowest) - at.Y);
        Lift = missing * scale;
        bool isWhole = missing < Rises && IsWhole(at.X, at.Y + missing, size);
        for (int i = 0; i < Object.Children.Count; i++)
            Object.Children[i].Active = isWhole;
        var input = Host.Get<InterfaceInput>();
        bool isChosen = input.SelectedByKeys && input.Selected?.GetAbove<MapSignBehaviour>() == this;
        Transform.LocalScale = new(isChosen ? 1.15f : 1);
    }

    private static bool IsWhole(float x, float y, Vector2 size)
    {
        bool isTall = size.Y > size.X,
            isBesideCards = x - Half > Cards,
            isBesideName = x + Half < size.X - Name;
        float above =
            isTall ? (isBesideCards ? 84 : 340)
            : !isBesideCards ? 262
            : isBesideName ? 0
            : 150;
        return x > Half && x < size.X - Half - (isTall ? 0 : Bar) && y > 0 && y + Head < size.Y - above;
    }
}

/// <summary>A name over something of the map that has nothing to count.</summary>
public sealed class MapNameMarkerBehaviour : MapSignBehaviour
{
    public static readonly Template<MapNameMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/MapName", static root =>
        root.Add<MapNameMarkerBehaviour>()
    );
}

/// <summary>Over a closed barrier: how much good word its act asks for, or that a quest comes first.</summary>
public sealed class MapActMarkerBehaviour : MapSignBehaviour
{
    public static readonly Template<MapActMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/MapAct", static root =>
    {
        var marker = root.Add<MapActMarkerBehaviour>();
        new UiBuilder(root).Bubble(
            "Act",
            new(150, 68),
            b =>
            {
                b.Icon("icons/lock", Place.Left(12, 40, 40));
                marker._word = b.Icon("icons/word", Place.Left(56, 36, 36));
                marker._quest = b.Icon("icons/quest", Place.Right(24, 44, 44));
                marker._fameText = b.Label("", Styles.Number, Place.Fill(96, 0, 10, 2), Align.Center);
            },
            () => marker._tapped()
        );
        return marker;
    });

    private Label _fameText = null!;
    private Image _word = null!,
        _quest = null!;
    private Action _tapped = static () => { };

    /// <param name="isKnown">the player has the good word already</param>
    public void Init(QuestActDefinition act, bool isKnown, Action tapped)
    {
        (_fameText.Text, _tapped) = ($"{act.RequiredFameAmount}", tapped);
        _word.Object.Active = !isKnown;
        _fameText.Object.Active = !isKnown;
        _quest.Object.Active = isKnown;
    }
}
