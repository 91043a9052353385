// The test runner; `pictures FOLDER [NAME]` draws the demonstrations instead.
if (args is ["pictures", var folder, ..]) return Quarrymoor.Scenes.Demonstrations.PictureRun.Run(folder, args.ElementAtOrDefault(2));
return await Xunit.Runner.InProc.SystemConsole.ConsoleRunner.Run(args);
