using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>Finds conditions that can't be evaluated, and languages that nobody has. The game hides their content from every player.</summary>
internal static class ConditionCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules)
    {
        var player = new Profile.Player();
        player.Setup(data);
        foreach (var (place, record) in Members.Walk(data).Concat(Members.Walk(rules, nameof(Rules))))
        {
            // The operands of an operator follow as conditions of their own.
            if (record is Gate2 gate && FindProblem(gate.Operator is { } all ? new() { Operator = new(all.Op, []) } : gate, new(player, data)) is { } problem)
                yield return $"{place}: {problem}";
            foreach (var language in (record as LanguageGate)?.Lang ?? [])
                // A translation can be in a language that the system doesn't know.
                if (LanguageCultures.Find(language) is null && !Languages.Read([]).ContainsKey(language))
                    yield return $"{place}.Lang: there is no language \"{language}\"; write its English name, such as German";
        }
    }

    private static string? FindProblem(Gate2 gate, in GateContext context)
    {
        try { Gate2Handlers.HandleGate(gate, context); }
        catch (UnreadableGateException error) { return error.Message; }
        return null;
    }
}
