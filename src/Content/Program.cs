using QV.Content.Commands;

ICommand[] commands = [new Build(), new Check(), new Schema(), new Show()];

if (args is [var name, .. var rest] && commands.FirstOrDefault(command => command.Name == name) is { } chosen)
    return chosen.Run(rest);

Console.Error.WriteLine("usage: dotnet run --project src/Content -- COMMAND");
foreach (var command in commands) Console.Error.WriteLine($"  {command.Name,-12} {command.Help}");
return 2;
