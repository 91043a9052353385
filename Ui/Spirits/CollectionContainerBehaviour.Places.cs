/*
 * Lets a developer move the swings of a chapter by hand and carry their places through the
 * clipboard. BuildTools hangs a SwingDrag on the swings and adds two buttons; a drag goes through
 * Drag into _places and on to Hang, while a paste goes through ImportPositions into _places and on
 * to Arrange. _places shares its index with _spirits, so BuildTools has to run after both lists
 * are filled.
 */
using System.Globalization;
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Workshop;
using Quarrymoor.World.Interface.Kit;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Spirits;

/// <summary>
/// Developers drag the swings where they want them, and copy the places from here into the rows of the collection. Wide windows only: a
/// tall one has an order of its own.
/// </summary>
public sealed partial class CollectionContainerBehaviour
{
    private void BuildTools(UiBuilder ui)
    {
        for (int i = 0; i < _spirits.Count; i++)
        {
            // A copy for each turn, since the lambda would otherwise share the loop variable and
            // see its last value.
            int spirit = i;
            _spirits[i].Object.Add<SwingDrag>(d => d.Moved = by => Drag(spirit, by));
        }
        var clipboard = Host.Get<InputState>().Keyboard;
        var place = Place.BottomLeft(8, 8, 308, 32);
        var tools = ui.Box("Tools", place, box =>
        {
            box.DebugButton("copy places", Place.At(0, 0, 150, 32), () => clipboard.Clipboard = ExportPositions());
            box.DebugButton("paste places", Place.At(158, 0, 150, 32), () => ImportPositions(clipboard.Clipboard));
        }).Object;
        tools.Add<WindowShape>(s => (s.Wide, s.Tall, s.Changed) = (place, place, tall => tools.Active = !tall));
    }

    private void Drag(int spirit, Vector2 by)
    {
        if (WindowShape.IsTall(Host))
            return;
        // Makes the movement a part of the wall: 50 units on a wall 1000 wide add 0.05 to X. The
        // clamp keeps the middle of the seat on the wall.
        var part = by / ((RectTransform)Transform).Size;
        _places[spirit] = new(
            Math.Clamp(_places[spirit].X + part.X, 0, 1),
            Math.Clamp(_places[spirit].Y + part.Y, 0, 1),
            _places[spirit].Z
        );
        Hang(spirit);
    }

    /// <summary>One line for each swing, as its row wants it.</summary>
    public string ExportPositions()
    {
        // The invariant culture keeps the decimal point that GetPositionFromString reads back:
        // (0.25, 0.6, 1) becomes 0.250;0.600;1.
        string lines = string.Concat(
            _places.Select(static p => string.Create(CultureInfo.InvariantCulture, $"{p.X:0.000};{p.Y:0.000};{p.Z}\n"))
        );
        Log.Debug($"Export Spirit Positions:\n{lines}");
        return lines;
    }

    /// <summary>All of them or none.</summary>
    public void ImportPositions(string lines)
    {
        // An export ends with a line break, which would count as one more place if it were not
        // cut.
        string[] places = lines.ReplaceLineEndings("\n").TrimEnd('\n').Split('\n');
        if (places.Length != _spirits.Count)
        {
            Log.Error($"You dont have same amount of childs ({_spirits.Count}x) and positions ({places.Length}x)! Must be same");
            return;
        }
        // Checked before the first write, so that one wrong line leaves _places as it was.
        if (Array.Find(places, static p => !IsPosition(p)) is { } wrong)
        {
            Log.Error($"\"{wrong}\" is no position. It should look like 0.25;0.6;1");
            return;
        }
        for (int i = 0; i < places.Length; i++)
            _places[i] = GetPositionFromString(places[i]);
        Arrange(WindowShape.IsTall(Host));
        Log.Debug("Positions was set.");
    }

    /// <summary>
    /// The scale must be above zero because Hang divides by it. GetPositionFromString comes last,
    /// as it throws on text that the checks before it turn down.
    /// </summary>
    private static bool IsPosition(string text) =>
        text.Split(';') is { Length: 3 } parts
        && Array.TrueForAll(parts, static p =>
            float.TryParse(p, NumberStyles.Float, CultureInfo.InvariantCulture, out float n) && float.IsFinite(n)
        )
        && GetPositionFromString(text).Z > 0;

    private sealed class SwingDrag : Component, IDrag
    {
        public Action<Vector2> Moved { get; set; } = null!;

        /// <summary>
        /// From pointer units to those of the parent: a move of 20 at a world scale of 2 is 10
        /// there.
        /// </summary>
        public void OnDrag(PointerEvent e) => Moved(e.Delta / ((RectTransform)Object.Parent!.Transform).WorldScale.X);
    }
}
