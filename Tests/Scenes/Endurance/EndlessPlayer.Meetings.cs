/*
 * Plays the game like somebody impatient: random taps, keys, restarts and kills, with random waits
 * between them. Meet strings several such things together through Happen, LiveInTheCamp keeps to
 * the houses, and Answer deals with gifts and questions. AssertNobodyIsStuck then asks
 * WhatHoldsThem until the player is free again. What is done is noted in _story, and all choices
 * come from _random. A restart or a kill can take the game away at any time, so Play and its
 * managers are looked up anew instead of being kept.
 */
using System.Numerics;
using Quarrymoor.Client;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Popups;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World;

namespace Quarrymoor.Scenes.Endurance;

// Impatient people: what they do meets what the game is just about to do.
internal sealed partial class EndlessPlayer
{
    private static readonly Type[] Houses = [.. EveryPopup.Types.Where(static t => t.IsSubclassOf(typeof(HousePopup)))];

    /// <summary>What takes a gift, and what leads on to where the delver gets its name.</summary>
    private static readonly string[] Welcome = ["TAKE_IT", "GUI245"];
    private static readonly string[] Words = ["Moss", "Tuesday", "Bel & Zoë", "<b>", " ", "Whoever digs here first"];
    private static readonly Vector2 Wide = new(1280, 720),
        Tall = new(720, 1280);

    /// <summary>It has not begun to end, and its start is over.</summary>
    private bool HasGame =>
        Play.Host.Get<SceneList>().IsLoaded(Constants.UI_SCENE)
        && Play.Host.Get<ApplicationHolder>().Application?.FindContext<MainContext>()?.GameModelInitalized == true;

    /// <summary>
    /// Some things right after each other, with real taps. The next may find the screen of the one before, or none at all.
    /// </summary>
    private void Meet()
    {
        _story.Add("[");
        // Two to five things. If the game is gone after the two steps, the round does nothing but
        // wait, which gives a new one time to start.
        for (int things = 2 + _random.Next(4); things > 0; things--)
        {
            Play.Run.Step(2); // a game that was asked to end does so now
            if (HasGame)
                Happen();
            double seconds = _random.Next(5) switch
            {
                0 => 0,
                1 => .1,
                2 => .4,
                3 => 1,
                _ => 3,
            };
            for (double t = 0; t < seconds; t += SlowFrame)
                Play.Host.RunFrame(SlowFrame);
        }
        _story.Add("]");
    }

    private void Happen()
    {
        // The numbers are weights out of 18: five for a button, three for a thing, two for an
        // entrance and one for each of the rest.
        switch (_random.Next(18))
        {
            case < 5:
                TapAButton();
                break;
            case < 8:
                TapAThing(static t => t is not (TileTypeEnum.Blocker or TileTypeEnum.Entrance));
                break;
            case < 10:
                TapAThing(static t => t is TileTypeEnum.Entrance);
                break;
            case 10:
                Press(Key.Escape);
                break;
            case 11:
                Press(Key.Enter);
                break;
            case 12:
                OpenSomething();
                break;
            case 13:
                _story.Add("turns the window");
                var application = Play.Host.Get<Application>();
                // Any size other than the wide one turns back to wide, so two turns lead to the
                // start again.
                InAFrame(Play, () => application.Resize(application.Size == Wide ? Tall : Wide, fullScreen: false));
                break;
            case 14:
                _story.Add("speaks otherwise");
                InAFrame(Play, () => Play.Presentation.SettingsManager.SetLanguage(_random.Next(2) == 0 ? "EN" : "DE", save: true));
                break;
            case 15:
                _story.Add("restarts");
                InAFrame(Play, Play.Application.Restart);
                break;
            case 16:
                _story.Add("sleeps");
                // Counts down to and including 0, so the clock sleeps one to six times.
                for (int nights = _random.Next(6); nights >= 0; nights--)
                    _clock.Sleep(); // who comes back late finds a gift
                break;
            default:
                _story.Add("killed");
                // The successor is made from the old play, which is therefore kept in a local and
                // disposed only after Next has been given the new one.
                var old = Play;
                Next(old.ReopenAfterAKill());
                old.Dispose();
                break;
        }
    }

    /// <summary>Presses whatever the houses offer, one thing after the other.</summary>
    private void LiveInTheCamp()
    {
        for (int presses = 40; presses > 0; presses--)
        {
            // With no popup open there is nothing to press, so a random house is opened first.
            // Otherwise one press in twelve is Escape, which gives the houses a chance to change.
            if (!Play.Presentation.PopupManager.IsAnyVisibleInstance())
                Open(Houses[_random.Next(Houses.Length)]);
            else if (_random.Next(12) == 0)
                Press(Key.Escape);
            else
                TapAButton();
            for (double t = _random.Next(3); t > 0; t -= SlowFrame)
                Play.Host.RunFrame(SlowFrame);
            if (!HasGame)
                return;
        }
    }

    private void Press(Key key)
    {
        _story.Add($"{key}");
        Play.Run.Press(key);
    }

    /// <summary>
    /// The last condition keeps to the window: clamping moves a centre that lies outside, such as
    /// 1300 in a width of 1280, and it then no longer equals itself.
    /// </summary>
    private bool CanBeTapped(Button button) =>
        button.Interactable
        && Play.Host.Get<InterfaceInput>().Reaches(button.Object)
        && Vector2.Clamp(button.Rect.Center, Vector2.Zero, Play.Host.Get<Application>().Size) == button.Rect.Center;

    /// <summary>Takes what is offered, and writes what is asked for.</summary>
    private void Answer()
    {
        Play.Run.Run(1.2); // the lid of a chest opens before its sheet comes
        // Writes does more than ask: if a field is waiting, the word is typed here and counts as
        // the answer.
        if (Play.HasReward || Writes())
            return;
        // Translated anew each time, as the language may have changed since the last call.
        var words = Welcome.Select(static w => LocalizationProvider.Translate(w)).ToArray();
        if (
            Play.Host.Root.AllBelow<Button>().Find(b => CanBeTapped(b) && b.Object.AllBelow<Label>().Exists(l => words.Contains(l.Text)))
            is not { } welcome
        )
            return;
        _story.Add("yes");
        Play.Run.Tap(welcome.Rect.Center);
        Play.Run.Run(1);
    }

    /// <summary>Whoever is asked for a word changes what stands there.</summary>
    private bool Writes()
    {
        if (Play.Host.Get<InterfaceInput>().Selected?.Get<TextField>() is not { Focused: true, Interactable: true } field)
            return false;
        // Removes from none to all of the letters, so the new word may stand alone or follow what
        // is left of the old one.
        for (int letters = _random.Next(field.Text.Length + 1); letters > 0; letters--)
            Play.Run.Press(Key.Backspace);
        string word = Words[_random.Next(Words.Length)];
        _story.Add($"\"{word}\"");
        Play.Run.Type(word);
        Press(Key.Enter);
        return true;
    }

    private void TapAButton()
    {
        // Half of the time a waiting field is filled in instead. Without one, Writes returns false
        // and a button is tapped after all.
        if (_random.Next(2) == 0 && Writes())
            return;
        var buttons = Play.Host.Root.AllBelow<Button>().FindAll(CanBeTapped);
        if (buttons.Count == 0)
            return;
        var button = buttons[_random.Next(buttons.Count)];
        // Noted before the tap, so the story names the button even if the tap throws. A button
        // without any text goes by the name of its object.
        _story.Add(button.Object.AllBelow<Label>().Find(static l => l.Text.Length > 0)?.Text ?? button.Object.Name);
        Play.Run.Tap(button.Rect.Center);
    }

    /// <summary>Whatever lies over it takes the tap.</summary>
    private void TapAThing(Predicate<TileTypeEnum> kind)
    {
        if (Play.Presentation.LocationInitializerManagerBehaviour is not { } view || !view.IsLocationInitialized())
            return;
        // Only about one walkable tile in eight stays in the choice, so that plain ground does not
        // crowd out the other things.
        var things = view.Model!.LocationDefinitions!.GetLocationTileDefinitions()
            .FindAll(t => kind(t.TileType) && (t.TileType != TileTypeEnum.Walkable || _random.Next(8) == 0));
        if (things.Count == 0)
            return;
        var thing = things[_random.Next(things.Count)];
        int height = view.Model.PathfindingModel.GetGridHeight(thing.PositionX, thing.PositionZ);
        // Aims .3 above the ground at that tile, so a raised tile is tapped at its own height.
        var point = view.Camera.ToScreen(new(thing.PositionX, LocationModel.GridYToWorld(height) + .3f, thing.PositionZ));
        _story.Add(thing.IdRaw);
        Play.Run.Tap(new Vector2(point.X, point.Y));
    }

    /// <summary>Whoever has closed everything and waited a while can do something.</summary>
    private void AssertNobodyIsStuck()
    {
        // Each round brings things to rest and waits, then looks again. A reason may pass by
        // itself; only one that is still found after 61 rounds counts as stuck.
        for (int seconds = 0; WhatHoldsThem() is { } why; seconds++)
        {
            if (seconds > 60)
                throw new InvalidOperationException($"{this}\nThe player is stuck: {why}");
            ComeToRest();
            Play.Run.Run(1);
        }
    }

    private string? WhatHoldsThem()
    {
        // Gives the first reason found, or null if the player is free. The order matters: while
        // something is being dragged the interface may be away, so that case has to leave before
        // the buttons are checked, and without a location the later checks have nothing to look
        // at.
        var view = Play.Presentation.LocationInitializerManagerBehaviour;
        if (view?.Player?.LocationActorComponent.DraggableData != null)
            return null; // a tap beside it brings the interface back
        var input = Play.Host.Get<InterfaceInput>();
        if (!Play.Host.Root.AllBelow<Button>().Exists(CanBeTapped))
            return "no button can be tapped";
        if (view == null)
            return null;
        if (Play.Presentation.IngameManager.IsLockUI)
            return "the controls are locked";
        if (!Play.Presentation.IngameManager.IsUIVisible())
            return "the interface stays away";
        var at = Play.Host.Get<Application>().Size / 2;
        // Something on top in the middle of the window blocks the place unless it belongs to a
        // button, which can be tapped. No hit at all means the way is clear.
        return input.HitsAt(at) is [var top, ..] && top.GetAbove<Button>() == null ? $"{top.Path} lies over the place" : null;
    }
}
