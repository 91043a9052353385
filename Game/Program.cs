using Quarrymoor.Art;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Game;

// `--tour FOLDER` plays by itself and saves pictures; it fails when anything was logged as an error.
int at = Array.IndexOf(args, "--tour");
string? tour = at >= 0 ? args.ElementAtOrDefault(at + 1) ?? "tour" : null;

using var host = new Host();
int errors = 0;
host.Log.Written += entry =>
{
    if (entry.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception) errors++;
    if (entry.Kind != LogKind.Log) Console.Error.WriteLine($"{entry.Kind}: {entry.Text}");
};
host.Get<Application>().Arguments = args;
host.Get<Preferences>().Open(DataFolder.OfUser("quarrymoor").File(tour == null ? "preferences.json" : "tour.json"));
ArtCatalogue.AddTo(host, ArtCatalogue.Built);

DesktopWindow window;
try { window = DesktopWindow.Open(host, "Quarrymoor"); }
catch (InvalidOperationException e)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}

host.Get<SceneList>().Register("Yard", root => root.Add<YardScene>());
host.Get<SceneList>().Load("Yard");
window.Scripted = tour != null;
if (tour != null) host.Create("Tour").Add<Tour>(t => (t.Window, t.Folder) = (window, tour));
window.Run();
host.Dispose();
DesktopWindow.Close();
return tour != null && errors > 0 ? 1 : 0;
