using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Vantorial.Analyzers;

/// <summary>
/// Reports localizable texts outside of static fields. The tool that collects texts for translation reads only static
/// fields, so others would never be translated.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class LocalizedTextAnalyzer : DiagnosticAnalyzer
{
    private const string Text = "LocalizedString", Namespace = "QV.Config";

    private static readonly DiagnosticDescriptor Rule = new(
        "VE0002", "Texts are fields",
        "Nobody would translate {0}: give it a static readonly LocalizedString of its own. One that is never translated is a new() {{ Value = … }}.",
        "Translation", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, OperationKind.Invocation);
    }

    private static void Check(OperationAnalysisContext context)
    {
        var call = (IInvocationOperation)context.Operation;
        if (!MakesText(call.TargetMethod) || call.Arguments.IsEmpty) return;
        // Computed texts consist of parts that were collected elsewhere.
        var text = call.Arguments.Last().Value;
        if (!text.ConstantValue.HasValue) return;
        if (call.Parent is IFieldInitializerOperation { InitializedFields: var fields } && fields.All(field => field.IsStatic && IsText(field.Type))) return;
        context.ReportDiagnostic(Diagnostic.Create(Rule, call.Syntax.GetLocation(), text.Syntax.ToString()));
    }

    private static bool MakesText(IMethodSymbol method) =>
        method.Name is "Create" or "CreateString" && IsText(method.ContainingType) || method.Name == "ToLocalizedString";

    private static bool IsText(ITypeSymbol type) => type.Name == Text && type.ContainingNamespace.ToDisplayString() == Namespace;
}
