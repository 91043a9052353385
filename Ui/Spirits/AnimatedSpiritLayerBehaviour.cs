/*
 * Plays the flights on the kiln's pages with four parts that are made once and used again: a card
 * for each direction and a plate for each of two values. Each Play method fills its part and hands
 * it to Fly, which shows it, moves it and hides it on arrival before calling back. The callback is
 * where the page shows the real thing in its place. CapacityTarget and RechargeTarget must be set
 * before values can fly.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Over all pages of the kiln: spirits fly between list and panel, and what they are worth flies to the counters.</summary>
public sealed class AnimatedSpiritLayerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float CardTime = .3f,
        StatTime = .4f;

    private readonly List<Tween> _flights = [];
    /// <summary>
    /// When one choice replaces another, both cards are in the air at once, so each direction needs
    /// its own.
    /// </summary>
    private SpiritPanelBehaviour _fromListToSelection = null!,
        _fromSelectionToList = null!;
    private SpiritStatValueHolderBehaviour _capacityHolder = null!,
        _energyRechargeHolder = null!;

    /// <summary>The counters of the popup.</summary>
    public RectTransform CapacityTarget { get; set; } = null!;
    public RectTransform RechargeTarget { get; set; } = null!;

    protected override void OnCreate() =>
        Object.With(ui =>
        {
            var card = Place.Center(SpiritPanelBehaviour.Width, SpiritPanelBehaviour.Height);
            (_fromListToSelection, _fromSelectionToList) = (ui.SpiritCard(card), ui.SpiritCard(card));
            // The holder is made inside the plate, and it is the plate, the holder's parent, that
            // is flown later.
            SpiritStatValueHolderBehaviour Value(string icon)
            {
                SpiritStatValueHolderBehaviour value = null!;
                ui.Piece("card", Place.Center(104, 48), plate => value = plate.SpiritStat(icon, Place.Center(84, 32)));
                return value;
            }
            (_capacityHolder, _energyRechargeHolder) = (Value("icons/lunch"), Value("icons/clock"));
            foreach (var part in Object.Children)
                part.Active = false;
            // The parts have just been switched off, so the search must include inactive ones.
            // Flying things may not take taps meant for the page below.
            foreach (var image in Object.AllBelow<Image>(inactive: true))
                image.Catches = false;
        });

    protected override void OnDisable() => Clear();

    /// <summary>Nobody arrives any more: what they flew to is about something else now.</summary>
    public void Clear()
    {
        foreach (var flight in _flights)
            flight.Kill();
        _flights.Clear();
        // A flight that is cut short never gets to hide its part, so that is done here.
        foreach (var part in Object.Children)
            part.Active = false;
    }

    public void PlaySpiritFromListToSelection(SpiritId spirit, RectTransform card, RectTransform panel, Action onShowSpiritInSelection)
    {
        _fromListToSelection.Init(spirit);
        Fly(_fromListToSelection.Object, card.Center, panel.Center, CardTime, onShowSpiritInSelection);
    }

    public void PlaySpiritFromSelectionToList(SpiritId spirit, RectTransform panel, Vector2 list, Action onShowSpiritInList)
    {
        _fromSelectionToList.Init(spirit);
        Fly(_fromSelectionToList.Object, panel.Center, list, CardTime, onShowSpiritInList);
    }

    /// <summary>What a spirit adds flies from there to the two counters.</summary>
    public void PlaySpiritStatAnimation(SpiritDefinition spirit, RectTransform source, Action onFinished)
    {
        _capacityHolder.Init(spirit.EnergyCapacity);
        _energyRechargeHolder.Init(spirit.EnergyRegeneration);
        Fly(_capacityHolder.Object.Parent!, source.Center, CapacityTarget.Center, StatTime, static () => { });
        // Both take equally long, and only this one carries onFinished, so it is called once for
        // the pair.
        Fly(_energyRechargeHolder.Object.Parent!, source.Center, RechargeTarget.Center, StatTime, onFinished);
    }

    private void Fly(SceneObject what, Vector2 from, Vector2 to, float seconds, Action arrived)
    {
        what.Active = true;
        what.Transform.Position = new(from, 0);
        // Flights that are over are dropped here, or the list would grow with each choice.
        _flights.RemoveAll(static f => f.Ended);
        _flights.Add(
            what.Transform.MoveTo(new(to, 0), seconds)
                .Ease(Ease.InOutQuad)
                .Done(() =>
                {
                    // Hidden before the callback, which may send the same part off again; the
                    // other way round, that new flight would be invisible.
                    what.Active = false;
                    arrived();
                })
        );
    }
}
