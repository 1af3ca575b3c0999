using System.Text;
using QV.Wire;

namespace QV.Content.Commands;

/// <summary>Prints a captured body or a configuration file for people to read.</summary>
public sealed class Show : ICommand
{
    public string Name => "show";
    public string Help => "FILE [RECORD…]  prints a captured body or a configuration file as JSON; RECORD names what it holds, one after another";

    public int Run(string[] arguments)
    {
        if (arguments is not [var file, .. var names])
        {
            Console.Error.WriteLine("which file?");
            return 2;
        }
        if (names.Length == 0) names = ["QV.Config.Data"];
        try
        {
            var packed = File.ReadAllBytes(file);
            var protocol = new TTinyProtocol(TZlibTransport.Inflate(packed));
            foreach (var name in names)
            {
                var shape = Records.All.FirstOrDefault(shape => shape.Name == name || shape.WireName == name)
                    ?? throw new ArgumentException($"there is no record {name}{Vantorial.Engine.Guess.For(name, Records.All.Select(shape => shape.Name))}");
                var record = shape.Make();
                record.Read(protocol);
                var text = new TSimpleJSONProtocol();
                record.Write(text);
                Console.WriteLine(Encoding.UTF8.GetString(text.Written));
            }
            return 0;
        }
        catch (Exception error) when (error is IOException or ArgumentException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"{file}: {error.Message}");
            return 1;
        }
    }
}
