using System.Collections;
using System.Reflection;
using QV.Config;
using QV.Server;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds unknown ids that scenes and templates give to components, whether or not a record uses the file.</summary>
public sealed class SettingCheck(Data data, Rules rules)
{
    private readonly Dictionary<Type, PropertyInfo[]> _idsOf = [];

    public IEnumerable<string> FindMistakes(Component component)
    {
        foreach (var (literals, _) in TemplateCheck.Symbols(component))
            foreach (var (type, value) in literals)
                if (value != "" && TemplateCheck.FindProblem(data, component, type, value) is { } problem) yield return $"{component.GetType().Name}: {problem}";

        if (!_idsOf.TryGetValue(component.GetType(), out var members))
            _idsOf[component.GetType()] = members = [.. component.GetType().GetProperties().Where(static member => member.PropertyType == typeof(string)
                && member.Name.EndsWith("Id", StringComparison.Ordinal) && member.IsDefined(typeof(SetAttribute)) && !member.IsDefined(typeof(TemplateSymbolAttribute)))];
        foreach (var member in members)
            if (member.GetValue(component) is string id && !string.IsNullOrWhiteSpace(id) && TablesOf(member.Name) is { Length: > 0 } tables
                && SymbolCheck.FindInAny(id, tables) is { } problem)
                yield return $"{component.GetType().Name}.{member.Name}: {problem}";
    }

    /// <returns>Nothing for members whose ids belong to no table.</returns>
    private IDictionary?[] TablesOf(string member) => member switch
    {
        "AnimaticGroupId" => [data.TutorialAnimatics.Values.DistinctBy(static page => page.GroupId).ToDictionary(static page => page.GroupId)],
        "HintId" => [rules.Hints],
        "LeaderboardId" => [data.Leaderboards, data.GuildLeaderboards],
        "PopupId" => [data.PopupMessages],
        "PromptId" => [data.UserPrompts],
        "TutorialId" => [data.TutorialStates],
        _ => LinkedTables.FindByName(member) is { } table ? [(IDictionary?)data[table]] : [],
    };
}
