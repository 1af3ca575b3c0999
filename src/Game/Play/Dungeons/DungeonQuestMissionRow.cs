using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A row of the dungeon screen. Its template has a layout for each state of a mission (<see cref="DungeonQuestMissionRowState"/>),
/// of which one is shown.
/// </summary>
public sealed class DungeonQuestMissionRow : DungeonQuestMissionCell, ITemplateSource
{
    /// <param name="rewardCardObj">Returned by <see cref="RecycleList"/> when the row is no longer needed.</param>
    public void SetupForDungeonQuestMission(DungeonQuest dungeon, Mission mission, AssetLoader assetLoader, SceneObject? rewardCardObj)
    {
        foreach (var element in Elements) element.Setup(mission, this);
        foreach (var element in Object.GetAllBelow<TemplateAssetElement<DungeonQuest>>(inactiveToo: true)) element.Setup(dungeon, assetLoader, this);
        foreach (var element in StateFor(mission)?.Object.GetAllBelow<DungeonQuestMissionElement>(inactiveToo: true) ?? [])
            element.SetupRewardCard(mission, rewardCardObj);
        Setup(mission);
    }

    /// <summary>Returns the size of the layout for the mission's current state.</summary>
    public Vector2 SizeForMission(Mission mission) => StateFor(mission) is { } state ? LayoutUtils.GetPreferredSizeLayoutRectFallback(state.Rect) : Rect.Size;

    /// <summary>Whether to show the reward for the first victory on a card.</summary>
    public static bool HasFeaturedReward(Mission mission) =>
        mission.StarCount(ProfileManager.Player) == 0 && mission.FeaturedFirstVictoryRewardTypes is [not LootItemType.Nothing, ..];

    public List<SceneObject> RecycleList() => [.. Elements.SelectMany(static element => element.RecycleChildren() ?? [])];

    /// <summary>Rows have no symbols of their own.</summary>
    public string GetReplacement(string symbol, bool isString) => symbol;

    private DungeonQuestMissionRowState? StateFor(Mission mission) =>
        Object.GetAllBelow<DungeonQuestMissionRowState>(inactiveToo: true).Find(state => state.ActiveForMission(mission));
}
