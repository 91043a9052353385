// The test runner; `pictures FOLDER [NAME]` draws the demonstrations instead, `steady [HOURS [SEED]]` plays at random, `steady still` only
// stands there.
using System.Globalization;

if (args is ["pictures", var folder, ..])
    return Quarrymoor.Scenes.Demonstrations.PictureRun.Run(folder, args.ElementAtOrDefault(2));
if (args is ["steady", ..])
    return Quarrymoor.Scenes.Endurance.SteadyRun.Run(
        args is [_, "still"] ? null : double.Parse(args.ElementAtOrDefault(1) ?? "1", CultureInfo.InvariantCulture),
        int.Parse(args.ElementAtOrDefault(2) ?? "1", CultureInfo.InvariantCulture)
    );

// asked by `dotnet test` or by an editor
if (args.Contains("--server"))
    return await Xunit.MicrosoftTestingPlatform.TestPlatformTestFramework.RunAsync(
        args,
        Quarrymoor.Scenes.SelfRegisteredExtensions.AddSelfRegisteredExtensions
    );
return await Xunit.Runner.InProc.SystemConsole.ConsoleRunner.Run(args);
