/*
 * Opens the settings and taps every active social button, then the help button, to see which
 * addresses the application is asked to open. It runs once with pages in the content and once
 * without.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Scenes.Daily;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Settings;
using Xunit;

namespace Quarrymoor.Scenes.Settings;

public sealed class PagesTests
{
    /// <summary>Whoever runs the game may have pages about it. Without them there is nothing to tap.</summary>
    [Theory, InlineData(false, ""), InlineData(true, "social_1 social_2 social_3 forum social_4 social_5 support_url")]
    public void APageHasAButtonOnceItHasAnAddress(bool hasPages, string opens)
    {
        using var game = new Playing(content: hasPages ? LettersDemonstration.WithPages.Value : null);
        game.Enter();
        var opened = new List<string>();
        // Keeps just the part after the last slash, in the order of opening, so the expected text
        // also fixes the order of the buttons.
        game.Host.Get<Engine.Application>().AddressOpened += address => opened.Add(address.Split('/')[^1]);
        var settings = game.Presentation.PopupManager.Open<SettingsPopupBehaviour>();
        game.Run.Run(1);
        foreach (var button in settings.Object.AllBelow<SocialButtonBehaviour>())
            if (button.Object.Active)
                game.Run.Tap(((RectTransform)button.Transform).Center);
        // Tapped by its translated text, and last, which is why support_url ends the list.
        if (hasPages)
            game.Run.Tap(Client.Texts.LocalizationProvider.Translate("SETTINGS_HELP"));
        game.Run.Run(.5);
        Assert.Equal(opens, string.Join(' ', opened));
    }
}
