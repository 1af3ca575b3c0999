using System.Globalization;
using QV.Content;
using QV.Content.Commands;
using Vantorial.Engine;

// The content is English, and its formulas are too. In other languages, even a minus sign may be another character.
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

ICommand[] commands = [new Build(), new Check(), new Schema(), new Show(), new Simulate(), new Skills()];

if (args is [var name, .. var rest] && commands.FirstOrDefault(command => command.Name == name) is { } chosen)
{
    try { return chosen.Run(rest); }
    catch (MistakeException mistake)
    {
        Console.Error.WriteLine(mistake.Message);
        return 1;
    }
    catch (BrokenFileException error)
    {
        foreach (var problem in error.Problems) Console.Error.WriteLine($"content/{problem.File}({problem.Line}): error: {problem.Message}");
        return 1;
    }
}

Console.Error.WriteLine("usage: dotnet run --project src/Content -- COMMAND");
foreach (var command in commands) Console.Error.WriteLine($"  {command.Name,-12} {command.Help}");
return 2;
