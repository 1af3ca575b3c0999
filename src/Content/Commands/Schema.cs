using System.Text.Encodings.Web;
using System.Text.Json;
using QV.Wire;

namespace QV.Content.Commands;

/// <summary>Prints every record and enumeration as JSON, one a line.</summary>
public sealed class Schema : ICommand
{
    private static readonly JsonSerializerOptions Options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,  // "list<string>" is for people, not for web pages
    };

    public string Name => "schema";
    public string Help => "prints every record and enumeration as JSON, one a line";

    public int Run(string[] arguments)
    {
        using var output = new StreamWriter(Console.OpenStandardOutput());
        foreach (var shape in Records.All)
        {
            var fields = shape.Fields.Select(field => new { field.Id, field.Wire, field.Member, field.Type, field.Required, field.Default });
            output.WriteLine(JsonSerializer.Serialize(new { shape.Name, Fields = fields }, Options));
        }
        foreach (var type in Records.Enums)
        {
            var values = Enum.GetNames(type).ToDictionary(name => name, name => Convert.ToInt32(Enum.Parse(type, name)));
            output.WriteLine(JsonSerializer.Serialize(new { Name = type.FullName, Values = values }, Options));
        }
        return 0;
    }
}
