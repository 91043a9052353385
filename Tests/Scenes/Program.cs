// The test runner; `pictures FOLDER [NAME]` draws the demonstrations instead.
if (args is ["pictures", ..])
{
    Console.Error.WriteLine("No window draws the demonstrations yet.");
    return 0;
}
return await Xunit.Runner.InProc.SystemConsole.ConsoleRunner.Run(args);
