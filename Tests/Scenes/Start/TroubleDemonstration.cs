/*
 * Shows how the game reports six backend errors, first in English and then in German, which makes
 * twelve shots. No file is touched for it: a response that carries only an error is handed
 * straight to the backend's handler, and half a second later the shot is taken. One game serves
 * all of them, so each message follows the one before it.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Scenes.Demonstrations;

namespace Quarrymoor.Scenes.Start;

/// <summary>What somebody reads whose files are damaged, closed or in use.</summary>
public sealed class TroubleDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        game.Enter();
        foreach (string language in new[] { "EN", "DE" })
        {
            // Set before the errors of its round, so that their texts are made in this language.
            game.Presentation.SettingsManager.SetLanguage(language, save: false);
            foreach (
                var (name, code) in new[]
                {
                    ("disk full", BackendErrorCode.DiskFull),
                    ("folder closed", BackendErrorCode.FolderClosed),
                    ("already open", BackendErrorCode.AlreadyOpen),
                    ("restored", BackendErrorCode.SavesRestored),
                    ("lost", BackendErrorCode.SavesLost),
                    ("older", BackendErrorCode.SavesOlder),
                }
            )
            {
                game.Main.ThornBackend.HandleResponseData(new() { Error = new(name, name, code, null, 0) });
                Run.Run(.5);
                yield return $"{name} {language}";
            }
        }
    }
}
