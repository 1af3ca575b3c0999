using Vantorial.Desktop;

if (!Options.TryParse(args, out var options, out var complaint))
{
    Console.Error.WriteLine(complaint);
    Console.Error.WriteLine(Options.Help);
    return 2;
}
// If the game is already running, bring it to the front and open the link there.
if (options.IsGame && Letterbox.TryPost(PlayersDevice.Folder, options.Link ?? Letterbox.Scheme))
{
    Console.WriteLine("the game is running already; its window comes to the front");
    return 0;
}
try
{
    return options.NeedsWindow ? new GameWindow(options).Run() : new Rehearsal(options).Run();
}
catch (Exception error) when (error is Vantorial.Engine.BrokenFileException or IOException or PlatformException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
