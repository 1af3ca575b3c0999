using System.Collections;
using System.Reflection;
using QV.Config;
using QV.Server;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV.Content;

/// <summary>Finds unknown ids and templates that files give to components, whether or not a record uses the file.</summary>
public sealed class SettingCheck(Data data, Rules rules)
{
    private readonly Dictionary<Type, PropertyInfo[]> _namesOf = [];

    public IEnumerable<string> FindMistakes(Component component)
    {
        foreach (var (literals, _) in TemplateCheck.Symbols(component))
            foreach (var (type, value) in literals)
                if (value != "" && TemplateCheck.FindProblem(data, component, type, value) is { } problem)
                    yield return $"{component.GetType().Name}: {problem}";

        if (!_namesOf.TryGetValue(component.GetType(), out var members))
            _namesOf[component.GetType()] = members = [.. component.GetType().GetProperties().Where(static member => member.PropertyType == typeof(string)
                && member.IsDefined(typeof(SetAttribute)) && !member.IsDefined(typeof(TemplateSymbolAttribute)))];
        foreach (var member in members)
            if (member.GetValue(component) is string value && !string.IsNullOrWhiteSpace(value) && FindProblem(member.Name, value) is { } problem)
                yield return $"{component.GetType().Name}.{member.Name}: {problem}";
    }

    private string? FindProblem(string member, string value)
    {
        if (member.EndsWith("Id", StringComparison.Ordinal)) return TablesOf(member) is { Length: > 0 } tables ? SymbolCheck.FindInAny(value, tables) : null;
        var isTemplate = member.EndsWith("Template", StringComparison.Ordinal) || member.EndsWith("Prefab", StringComparison.Ordinal);
        return isTemplate && !World.Current.Service<Assets>().Exists($"templates/{value}") ? $"there is no template \"{value}\"" : null;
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
