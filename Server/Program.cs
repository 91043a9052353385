using Quarrymoor.Model.Framework;
using Quarrymoor.Server;

// The backend by itself, for several players: dotnet run --project Server -- [PORT] [DATA-FOLDER] [CONTENT-FOLDER]
// QUARRYMOOR_STORE_KEY in the environment is the key of the store whose receipts it believes; without it none.
int port = args.Length > 0 ? int.Parse(args[0]) : 5080;
string data = args.ElementAtOrDefault(1) ?? "players",
    content = args.ElementAtOrDefault(2) ?? Path.Combine("Content", "built");

try
{
    await using var server = await BackendServer.StartAsync(
        new BackendOptions(data, content)
        {
            Port = port,
            IsShared = true,
            Log = new ConsoleLog(),
            StoreKey = Environment.GetEnvironmentVariable("QUARRYMOOR_STORE_KEY") ?? "",
        }
    );
    Console.WriteLine($"The backend answers at {server.ApiUrl}");
    await server.WaitForShutdownAsync();
    return 0;
}
catch (Exception e) when (e is BackendFailure or IOException) // also a port that is taken, and content that is not built
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

internal sealed class ConsoleLog : ILogSink
{
    public void Write(LogType type, string text)
    {
        if (type != LogType.Log)
            Console.Error.WriteLine($"{type}: {text}");
    }
}
