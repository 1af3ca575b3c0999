using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Vantorial.Schema.Generator;

/// <summary>Generates a source file with partial classes for each schema file.</summary>
[Generator]
public sealed class SchemaGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor Broken = new(
        "VS0001", "The schema can't be read", "{0}", "Schema", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider
            .Where(static file => file.Path.EndsWith(".thrift", System.StringComparison.Ordinal))
            .Select(static (file, cancel) => ThriftParser.Parse(ThriftParser.Normalise(file.Path), file.GetText(cancel)?.ToString() ?? ""));
        var index = files.Collect().Select(static (all, _) => new TypeIndex(all));

        context.RegisterSourceOutput(files.Combine(index), static (output, pair) =>
        {
            var (file, types) = pair;
            var writer = new SourceWriter(file, types);
            var source = writer.Write();
            foreach (var problem in writer.Problems) Report(output, file, problem);
            output.AddSource(HintName(file), SourceText.From(source, Encoding.UTF8));
        });
        context.RegisterSourceOutput(index, static (output, types) =>
            output.AddSource("Records.g.cs", SourceText.From(SourceWriter.WriteRegistry(types), Encoding.UTF8)));
    }

    private static void Report(SourceProductionContext output, ThriftFile file, Problem problem)
    {
        var line = new LinePosition(problem.Line - 1, 0);
        output.ReportDiagnostic(Diagnostic.Create(Broken, Location.Create(file.Path, new TextSpan(0, 0), new LinePositionSpan(line, line)), problem.Message));
    }

    /// <summary>Returns the name of the generated file, such as "config.heroes.g.cs".</summary>
    private static string HintName(ThriftFile file)
    {
        var folder = file.Path.LastIndexOf("/schema/", System.StringComparison.Ordinal);
        return file.Path.Substring(folder < 0 ? 0 : folder + 8).Trim('/').Replace('/', '.').Replace(".thrift", ".g.cs");
    }
}
