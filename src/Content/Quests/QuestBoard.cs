using QV.Config;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>The screen that lists all quests, and the way to it in the main menu.</summary>
public sealed class QuestBoard : QuestChapter
{
    public const string Id = "quests";

    /// <summary>Runs after the chapters that add quests.</summary>
    public override void Revise()
    {
        var quests = Data.Quests.Values.Where(static quest => quest.Priority >= 0).ToList();
        var (today, week) = (quests.FindAll(static quest => Belongs(quest, Festivals.Today)), quests.FindAll(static quest => Belongs(quest, Festivals.ThisWeek)));
        var story = quests.Except(today).Except(week).ToList();
        var series = story.FindAll(static quest => quest.QuestId != FirstWeek.Guild);
        foreach (var step in story)
            Data.Templates[TemplateOf(step.QuestId)].Add(new("number", series.Contains(step) ? $"{series.IndexOf(step) + 1} / {series.Count}" : ""));

        // The section on the home page has added a template with the same id. Both need all of these symbols.
        Data.Templates.Remove(Id);
        AddTemplate(Id,
            ("quests", IdsOf(quests)), ("errandsAfter", $"<{FirstWeek.Rehearsed}>"), ("left", "{0}"), ("story", Views(story, "step", isKept: false)),
            ("todayEvent", Festivals.Today), ("todayQuests", IdsOf(today)), ("today", Views(today, "row", isKept: true)),
            ("weekEvent", Festivals.ThisWeek), ("weekQuests", IdsOf(week)), ("week", Views(week, "row", isKept: true)));
        Data.DownloadableScenes[Id] = Members.Complete(new DownloadableScene
        {
            DownloadableSceneID = Id, Title = Text("Quests"), AssetId = AssetOf("templates/quests/board"), TemplateIds = [Id], Scrollable = true, ShowHud = true, ShowTab = true, ShowNav = true,
            TemplatePrefetch = [.. quests.Select(static quest => new TemplatePrefetch(TemplateSymbolType.TemplatePrefab, TemplateOf(quest.QuestId)))],
        });
    }

    internal static bool Belongs(Quest quest, string festival) => quest.Gate2 is { } gate && Config.Data.FirstEvent(gate)?.Id.Contains(festival) == true;

    private static string IdsOf(IEnumerable<Quest> quests) => $"<{string.Join(',', quests.Select(static quest => quest.QuestId))}>";

    /// <param name="isKept">Whether quests stay in the list after they were claimed.</param>
    private string Views(IEnumerable<Quest> quests, string template, bool isKept)
    {
        var ids = new List<string>();
        foreach (var quest in quests)
        {
            var id = TemplateOf(quest.QuestId);
            List<Gate2> gates = [];
            if (quest.Gate2 is { } gate) gates.Add(gate);
            if (!isKept) gates.Add(new() { Quest = new([quest.QuestId], QuestGateMode.NotCompleted) });
            Data.TemplatePrefabs[id] = Members.Complete(new TemplatePrefab { TemplatePrefabId = id, AssetId = AssetOf($"templates/quests/{template}"), TemplateIds = [id], Gate2 = All([.. gates]) });
            ids.Add(id);
        }
        return $"<{string.Join(',', ids)}>";
    }
}
