/*
 * Records the callbacks of two nested objects in one shared list and compares it with the expected
 * order, then shows both lists side by side. Build hangs a Witness on a tower and on the lamp
 * inside it, and both write to the same list. Walk runs no frame itself: it expects exactly one to
 * have passed since Build.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The callbacks of a small tree as they came, beside the expected list.</summary>
public sealed class LifeDemonstration : Demonstration
{
    /// <summary>
    /// The order goes phase by phase and within a phase from parent to child: the lamp is created
    /// before the tower is enabled. A second frame would append four more lines and fail the
    /// comparison.
    /// </summary>
    private static readonly string[] Expected =
    [
        "tower create",
        "lamp create",
        "tower enable",
        "lamp enable",
        "tower start",
        "lamp start",
        "tower update",
        "lamp update",
        "tower late",
        "lamp late",
    ];
    private readonly List<string> _came = [];
    private Label _seen = null!;

    private sealed class Witness : Component
    {
        /// <summary>
        /// Has to be set in the callback of Add, before OnCreate runs, because OnCreate already
        /// writes to it and would fail on null.
        /// </summary>
        public List<string> Came = null!;

        protected override void OnCreate() => Came.Add($"{Object.Name} create");

        protected override void OnEnable() => Came.Add($"{Object.Name} enable");

        protected override void OnStart() => Came.Add($"{Object.Name} start");

        protected override void Update() => Came.Add($"{Object.Name} update");

        protected override void LateUpdate() => Came.Add($"{Object.Name} late");
    }

    protected internal override void Build(SceneObject root)
    {
        root.Add("tower", tower =>
        {
            tower.Add<Witness>(w => w.Came = _came);
            tower.Add("lamp").Add<Witness>(w => w.Came = _came);
        });
        root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            _seen = Column(ui, "As they came", 80);
            Column(ui, "As expected", 680).Text = Numbered(Expected);
        });
    }

    private static Label Column(UiBuilder ui, string title, float x)
    {
        Label lines = null!;
        ui.Piece("panel-plain", Place.At(x, 60, 520, 600), p =>
        {
            p.Label(title, Styles.Heading, Place.At(40, 30, 440, 40));
            lines = p.Label("", Styles.Body, Place.At(40, 90, 440, 480), Align.TopLeft);
        });
        return lines;
    }

    /// <summary>
    /// Counts from 1, so the first line reads "1. tower create".
    /// </summary>
    private static string Numbered(IEnumerable<string> lines) => string.Join('\n', lines.Select((l, i) => $"{i + 1}. {l}"));

    protected internal override IEnumerable<Shot> Walk()
    {
        Assert.Equal(Expected, _came);
        // Filled in only after the assertion, as the list was still incomplete when the page was
        // built.
        _seen.Text = Numbered(_came);
        yield return "after one frame";
    }
}
