using System.Runtime;
using System.Runtime.InteropServices;
using Quarrymoor.Art;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Game;
using Quarrymoor.Game.Sandbox;
using Quarrymoor.World;

// `--tour FOLDER` plays by itself and saves pictures; it fails when anything was logged as an error. `--at NAME` begins in that place.
// `--sandbox` opens a level to try the light in, without the game. `--batch` needs no display: it logs in, and fails when it can't.
var launch = Launch.Of(args);
if (launch.Complaint(ArtCatalogue.Built) is { } complaint)
{
    Console.Error.WriteLine(complaint);
    return 2;
}
string? tour = launch.Tour;
var folder = launch.IsWithNewPlayer
    ? new DataFolder(Directory.CreateTempSubdirectory("quarrymoor-play-").FullName)
    : DataFolder.OfUser("quarrymoor");

// What the last start compiled is compiled ahead by other cores; the file is only valid for the same program
ProfileOptimization.SetProfileRoot(AppContext.BaseDirectory);
ProfileOptimization.StartProfile(launch.IsBatch ? "batch.profile" : "start.profile");

using var host = new Host();
using var log = new LogFile(host.Log, folder);
int errors = 0;
host.Log.Written += entry =>
{
    if (entry.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception)
        Interlocked.Increment(ref errors);
};
host.Get<Application>().Arguments = args;
host.Get<Application>().KeepsPace = tour == null;
if (tour == null)
    host.Get<Application>().Language = MachineLanguage.Read();
host.Get<Reminders>().Show = Notices.Show;
if (!launch.IsWithNewPlayer && !launch.IsBatch)
    Notices.TakeBack();
host.Get<Application>().AddressOpened += address => Browser.Open(host.Log, address);
ArtCatalogue.AddTo(host, ArtCatalogue.Built);
if (launch.IsSandbox)
    SandboxScenes.Begin(host, folder);
else
    GameRun.Prepare(host, folder, ArtCatalogue.Built);

if (launch.IsBatch)
{
    GameRun.RunUnseen(host);
    int result = host.Get<Application>().Result;
    if (result == 0)
        Console.WriteLine("The player is logged in: the game is ready.");
    await GameRun.End(host);
    return result;
}

DesktopWindow window;
try
{
    window = DesktopWindow.Open(host, "Quarrymoor");
}
catch (InvalidOperationException e)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}

using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndInOrder);
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndInOrder);
window.Scripted = tour != null;
if (tour != null)
    host.Create("Tour")
        .Add<Tour>(t =>
            (t.Show, t.Over, t.BeginsInPlace) = (
                name => window.Save(Path.Combine(tour, $"{name}.png")),
                () => AppUtils.ExitApplication(),
                launch.At != null
            )
        );
window.Run();
if (!launch.IsWithNewPlayer)
    Notices.LeaveBehind(host.Get<Reminders>().Waiting);
var end = GameRun.End(host);
DesktopWindow.Close();
await end;
if (launch.IsWithNewPlayer)
    Directory.Delete(folder.Path, recursive: true);
return tour != null && errors > 0 ? 1 : host.Get<Application>().Result;

// Asked once, the game still sends what was done last; asked twice, it ends at once.
void EndInOrder(PosixSignalContext signal)
{
    if (signal.Cancel = !host.Get<Application>().Quitting)
        host.Continuations.Post(_ => host.Get<Application>().End(), null);
}
