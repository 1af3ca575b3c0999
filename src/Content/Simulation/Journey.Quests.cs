using QV.Config;
using QV.Profile;
using Quest = QV.Config.Quest;

namespace QV.Content;

/// <summary>
/// The quests of the simulated player, who completes each one as soon as its missions are won, and all errands of the days
/// and weeks in which he plays.
/// </summary>
internal sealed partial class Journey
{
    private const int DaysPerWeek = 7;

    private readonly HashSet<string> _won = [], _completed = [];
    private DateTime _day = DateTime.MinValue, _week = DateTime.MinValue;

    private void BeginDay()
    {
        var (offer, companion, _) = Trunks.FirstTrunks[0];
        if (_won.Contains(Data.TutorialOverrides.Battle4Mission) && _completed.Add(offer)) Grant(new(companion, LootItemType.Hero, 0));
        while (Data.Quests.Values.FirstOrDefault(CanComplete) is { } quest) Complete(quest);
        if (_day == Today) return;
        _day = Today;
        Add(Currencies.Gems, habits.GemsPerDay);
        if (!_completed.Contains(FirstWeek.Rehearsed)) return;
        var isNewWeek = _day >= _week.AddDays(DaysPerWeek);
        if (isNewWeek) _week = _day;
        foreach (var quest in Data.Quests.Values)
            if (QuestBoard.Belongs(quest, Festivals.Today) || (isNewWeek && QuestBoard.Belongs(quest, Festivals.ThisWeek))) Complete(quest);
    }

    private bool CanComplete(Quest quest)
    {
        if (_completed.Contains(quest.QuestId) || QuestBoard.Belongs(quest, Festivals.Today) || QuestBoard.Belongs(quest, Festivals.ThisWeek)) return false;
        var earlier = quest.Gate2?.Find(static part => part.Quest is not null)?.Quest;
        if (earlier?.Id.TrueForAll(_completed.Contains) == false) return false;
        var rules = _book.Rules.Quests[quest.QuestId];
        return rules.Type != QuestType.MissionCompleted || rules.Ids.Count(HasWon) >= quest.Quantity;

        // Dungeons are open when the story leads there.
        bool HasWon(string mission) => _won.Contains(mission) || Data.Missions[mission].Region is null;
    }

    private void Complete(Quest quest)
    {
        _completed.Add(quest.QuestId);
        foreach (var (place, type) in quest.ItemTypes.Index()) Grant(Reward.FromConfig(type, quest.ItemIds[place], quest.ItemAmounts[place]));
    }
}
