/*
 * Builds a screen that lists sound events, one row for each address in SoundEvents. OnCreate loads
 * the event, pairs it with a place for its emitter in a SoundBoxCouple, and gives pair and box to
 * a SoundBoxEntity, which makes the emitter and the controls. A row reports back through
 * SetEditedEvent, which stores the event and raises OnEditEvent; the line at the bottom is one of
 * its listeners.
 */
using Quarrymoor.Art.Sounds;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Sound;

namespace Quarrymoor.Game.Sandbox.Sounds;

/// <summary>
/// Emitter is null until SoundBoxEntity.OnCreate fills it. It counts in the record's equality, so
/// do not use a couple as a key before that.
/// </summary>
public sealed record SoundBoxCouple(SoundEvent SoundEvent)
{
    public SoundEventEmitter Emitter { get; internal set; } = null!;
}

/// <summary>All sound events of the game in a list, to be heard near and far, loud and quiet, once and for ever.</summary>
public sealed class SoundBox : Component
{
    private const float RowHeight = 126,
        Between = 10,
        Bar = 76;

    private Label _edited = null!;

    /// <summary>Addresses of sound events; all of them unless somebody chooses.</summary>
    public IReadOnlyList<string> SoundEvents { get; set; } = [.. Art.Sounds.SoundEvents.All.Keys.Order(StringComparer.Ordinal)];
    public List<SoundBoxCouple> Couples { get; } = [];
    public SoundEvent? EditedEvent { get; private set; }
    public event Action? OnEditEvent;

    /// <summary>
    /// Reads SoundEvents just here, so another choice of addresses has to be set before the
    /// component is created.
    /// </summary>
    protected override void OnCreate()
    {
        Object.Add("Ear").Add<Camera>();
        Object.AddCanvas("Sound box", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill(-2));
            ui.Scroll(Place.Fill(30, WindowShape.IsTall(Host) ? 2 * Bar - 20 : Bar, 30, 40), list =>
            {
                list.Object.Add<Stack>(s =>
                {
                    s.Vertical = true;
                    s.Spacing = Between;
                    s.FitsWidth = true;
                    s.FitsHeight = true;
                });
                foreach (string address in SoundEvents)
                {
                    var couple = new SoundBoxCouple(Host.Get<Assets>().Get<SoundEvent>(address));
                    Couples.Add(couple);
                    // SoundBoxEntity.OnCreate needs both couple and box, so they are handed over
                    // within the Add call and not after it.
                    list.Piece("panel-plain", Place.At(0, 0, 1220, RowHeight), row =>
                        row.Object.Add<SoundBoxEntity>(e => (e.Couple, e.Box) = (couple, this))
                    );
                }
            }).Horizontal = WindowShape.IsTall(Host);
            _edited = ui.Label("", Styles.Small, Place.Bottom(6, 1200, 30), Align.Center);
        });
        OnEditEvent += ShowEdited;
    }

    /// <summary>Tells whoever edits sounds which one is meant, and says here what it is made of.</summary>
    public void SetEditedEvent(SoundEvent soundEvent)
    {
        // Stored before the event is raised, because OnEditEvent carries no argument and its
        // listeners, such as ShowEdited, read the property.
        EditedEvent = soundEvent;
        OnEditEvent?.Invoke();
    }

    private void ShowEdited()
    {
        var e = EditedEvent!;
        _edited.Text =
            $"{e.Name}: {e.Variations.Count} variations, {e.ChoiceMode}, {e.CycleMode}, {e.EventType}, volume {e.Volume}, pitch "
            + $"{e.Pitch}, up to {e.MaxCount} at a time";
    }
}
