using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Vantorial.Analyzers;

/// <summary>
/// Reports lines that are too long to be read at once. .editorconfig switches the rule off for the game's content, whose
/// tables have one entry a line.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LineLengthAnalyzer : DiagnosticAnalyzer
{
    private const int MaxLength = 160;

    private static readonly DiagnosticDescriptor Rule = new(
        "VE0003", "Lines are short",
        "This line has {0} characters, {1} at most are allowed: wrap it at an argument, an operator or an initializer",
        "Layout", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterSyntaxTreeAction(Check);
    }

    private static void Check(SyntaxTreeAnalysisContext context)
    {
        foreach (var line in context.Tree.GetText(context.CancellationToken).Lines)
            if (line.Span.Length > MaxLength)
                context.ReportDiagnostic(Diagnostic.Create(Rule, Location.Create(context.Tree, line.Span), line.Span.Length, MaxLength));
    }
}
