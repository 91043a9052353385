using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Map;

/// <summary>A name over something of the map that has nothing to count.</summary>
public sealed class MapNameMarkerBehaviour : MarkerBaseBehaviour
{
    public static readonly Template<MapNameMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/MapName", static root =>
        root.Add<MapNameMarkerBehaviour>());
}

/// <summary>Over a closed barrier: how much good word its act asks for.</summary>
public sealed class MapActMarkerBehaviour : MarkerBaseBehaviour
{
    public static readonly Template<MapActMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/MapAct", static root =>
    {
        var marker = root.Add<MapActMarkerBehaviour>();
        new UiBuilder(root).Bubble("Act", new(150, 68), b =>
        {
            b.Icon("icons/lock", Place.Left(12, 40, 40));
            b.Icon("icons/word", Place.Left(56, 36, 36));
            marker._fameText = b.Label("", Styles.Number, Place.Fill(96, 0, 10, 2), Align.Center);
        }, () => marker._tapped());
        return marker;
    });

    private Label _fameText = null!;
    private Action _tapped = static () => { };

    public void Init(QuestActDefinition act, Action tapped) => (_fameText.Text, _tapped) = ($"{act.RequiredFameAmount}", tapped);
}
