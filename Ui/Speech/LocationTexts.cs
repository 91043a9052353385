using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Ui.Speech;

internal static class LocationTexts
{
    /// <summary>
    /// Shows a text of a location in the player's language. One that has no key yet stands between two #, so that somebody notices.
    /// </summary>
    public static void Say(this Label label, string? locaKey, string? manualInput)
    {
        if (label.Object.Get<LocalizationBehaviour>() == null)
            label.Object.Add<LocalizationBehaviour>(l => l.UseSmart = true);
        LocalizationBehaviour.Handle(label, locaKey);
        if (string.IsNullOrEmpty(locaKey))
            label.Text = $"#{manualInput}#";
    }
}
