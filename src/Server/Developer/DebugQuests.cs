using QV.Config;

namespace QV.Server;

/// <summary>The player's quests, for developers.</summary>
internal static class DebugQuests
{
    public static Quest Require(Player player, string id) => player.Game.Config.Quests.GetValueOrDefault(id) ?? throw new Refusal($"there is no quest {id}");

    /// <summary>Lets the quest begin again as soon as its condition holds.</summary>
    public static void Reset(Player player, Quest quest)
    {
        player.Quests.Remove(quest.QuestId);
        player.Notes.QuestRounds.Remove(quest.QuestId);
    }
}
