using Vantorial.Desktop;

if (!Options.TryParse(args, out var options, out var complaint))
{
    Console.Error.WriteLine(complaint);
    Console.Error.WriteLine(Options.Help);
    return 2;
}
// A second window would be another game: the one that runs opens the place.
if (options is { Link: { } link, IsGame: true } && Letterbox.TryPost(PlayersDevice.Folder, link)) return 0;
try
{
    return options.NeedsWindow ? new GameWindow(options).Run() : new Rehearsal(options).Run();
}
catch (Exception error) when (error is Vantorial.Engine.BrokenFileException or IOException or PlatformException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
