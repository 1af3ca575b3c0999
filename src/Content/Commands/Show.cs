using System.Text;
using QV.Wire;
using Vantorial.Engine;

namespace QV.Content.Commands;

/// <summary>Prints a captured request body or a configuration file as readable text.</summary>
public sealed class Show : ICommand
{
    public string Name => "show";
    public string Help => "FILE [RECORD…]  prints a captured body or a configuration file as JSON; RECORD names what it holds, where that is in doubt";

    public int Run(string[] arguments)
    {
        if (arguments is not [var file, .. var names])
        {
            Console.Error.WriteLine("which file?");
            return 2;
        }
        try
        {
            foreach (var part in CapturedBody.Read(File.ReadAllBytes(file), [.. names.Select(Find)])) Print(part);
            return 0;
        }
        catch (Exception error) when (error is IOException or ArgumentException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"{file}: {error.Message}");
            return 1;
        }
    }

    private static void Print(CapturedBody.Part part)
    {
        var others = part.Others.Count == 0 ? "" : $", if it is not {string.Join(" or ", part.Others.Take(3).Select(shape => shape.Name))}";
        if (part.Others.Count > 3) others += $" or one of {part.Others.Count - 3} others";
        Console.Error.WriteLine($"{part.Record.Shape.Name}{others}:");
        var text = new TSimpleJSONProtocol();
        part.Record.Write(text);
        Console.WriteLine(Encoding.UTF8.GetString(text.Written));
    }

    private static RecordShape Find(string name) => Records.Find(name) ?? Records.All.FirstOrDefault(shape => shape.WireName == name)
        ?? throw new ArgumentException($"there is no record {name}{Guess.For(name, Records.All.Select(shape => shape.Name))}");
}
