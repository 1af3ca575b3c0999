using Vantorial.Desktop;

if (!Options.TryParse(args, out var options, out var message))
{
    Console.Error.WriteLine(message);
    Console.Error.WriteLine(Options.Help);
    return 2;
}
// If the game is already running, bring it to the front and open the link there.
if (options.IsGame && InstanceChannel.TrySend(DesktopDevice.Folder, options.Link ?? InstanceChannel.Scheme))
{
    Console.WriteLine("the game is running already; its window comes to the front");
    return 0;
}
try
{
    return options.NeedsWindow ? new GameWindow(options).Run() : new HeadlessRun(options).Run();
}
catch (Exception error) when (error is Vantorial.Engine.BrokenFileException or IOException or PlatformException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
