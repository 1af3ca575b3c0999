using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Vantorial.Analyzers;

/// <summary>
/// Reports null tests on fields and properties that hold engine objects. A reference to a destroyed object is not null,
/// so these tests need IsAlive(). Local variables with fresh search results are exempt.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class DestroyedNullTestAnalyzer : DiagnosticAnalyzer
{
    private const string Root = "Vantorial.Engine.EngineObject";

    private static readonly DiagnosticDescriptor Rule = new(
        "VE0001", "Gone is not null",
        "'{0}' may hold a destroyed object, which is not null: ask {0}.IsAlive(), or write {0}.Live()?.… and {0}.Live() ?? …",
        "Liveness", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check,
            OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment,
            OperationKind.IsPattern, OperationKind.Binary);
    }

    private static void Check(OperationAnalysisContext context)
    {
        var tested = context.Operation switch
        {
            IConditionalAccessOperation access => access.Operation,
            ICoalesceOperation coalesce => coalesce.Value,
            ICoalesceAssignmentOperation assignment => assignment.Target,
            IIsPatternOperation pattern when AsksForNull(pattern.Pattern) => pattern.Value,
            IBinaryOperation { OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals } binary =>
                IsNull(binary.RightOperand) ? binary.LeftOperand : IsNull(binary.LeftOperand) ? binary.RightOperand : null,
            _ => null,
        };
        while (tested is IConversionOperation conversion) tested = conversion.Operand;
        if (tested is IMemberReferenceOperation kept and (IFieldReferenceOperation or IPropertyReferenceOperation)
            && IsEngineObject(tested.Type) && !IsKeptByTheEngine(kept.Member))
            context.ReportDiagnostic(Diagnostic.Create(Rule, tested.Syntax.GetLocation(), tested.Syntax.ToString()));
    }

    private static bool AsksForNull(IPatternOperation pattern) => pattern switch
    {
        INegatedPatternOperation negated => AsksForNull(negated.Pattern),
        IConstantPatternOperation constant => IsNull(constant.Value),
        IRecursivePatternOperation recursive => recursive.DeconstructionSubpatterns.IsEmpty && recursive.PropertySubpatterns.IsEmpty,
        _ => false,
    };

    private static bool IsNull(IOperation operation)
    {
        while (operation is IConversionOperation conversion) operation = conversion.Operand;
        return operation.ConstantValue is { HasValue: true, Value: null };
    }

    private static bool IsEngineObject(ITypeSymbol? type)
    {
        for (var at = type; at is not null; at = at.BaseType)
            if (at.ToDisplayString(SymbolDisplayFormat.CSharpErrorMessageFormat.WithMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.None)) == Root)
                return true;
        return false;
    }

    /// <summary>The engine resets these references itself, so they never refer to destroyed objects.</summary>
    private static bool IsKeptByTheEngine(ISymbol member) =>
        member.ContainingType.Name is "SceneObject" or "Component" && member.ContainingNamespace.ToDisplayString() == "Vantorial.Engine";
}
