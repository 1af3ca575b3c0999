using QV;
using Vantorial.Desktop;
using Vantorial.Engine;

if (args.Any(static argument => argument is "--help" or "-h"))
{
    Console.WriteLine(Options.Help);
    if (MessageBox.IsNeeded) MessageBox.Show("Vantorial", Options.Help, isError: false);
    return 0;
}
if (!Options.TryParse(args, out var options, out var message))
{
    Console.Error.WriteLine(message);
    Console.Error.WriteLine(Options.Help);
    if (MessageBox.IsNeeded) MessageBox.Show("Vantorial", message);
    return 2;
}
if (options.NeedsWindow && !DesktopDevice.TryCreateFolder()) return 1;
// If the game is already running, bring it to the front and open the link there.
using var instance = options.IsGame ? InstanceLock.TakeOrSend(DesktopDevice.Folder, options.Link ?? InstanceChannel.Scheme) : null;
if (options.IsGame && instance is null)
{
    Console.WriteLine("the game is running already; its window comes to the front");
    return 0;
}
try
{
    return options.NeedsWindow ? new GameWindow(options).Run() : new HeadlessRun(options).Run();
}
catch (InaccessibleFileException error)
{
    Console.Error.WriteLine(error.Message);
    MessageBox.Show(MessageBox.Translate(InaccessibleFileText.Title), InaccessibleFileText.Write(error, MessageBox.Translate));
    return 1;
}
catch (Exception error) when (error is BrokenFileException or IOException or PlatformException)
{
    Console.Error.WriteLine(error.Message);
    if (MessageBox.IsNeeded) MessageBox.Show("Vantorial", error.Message);
    return 1;
}
