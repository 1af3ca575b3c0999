using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one aspect of a dungeon's mission. The row or cell above it sets it up.</summary>
public abstract class DungeonQuestMissionElement : Component
{
    /// <summary>Returns the pooled objects that it holds, and forgets them. Null for none.</summary>
    public virtual List<SceneObject>? RecycleChildren() => null;

    /// <param name="rewardCardObj">The card of the reward for the first victory, or null.</param>
    public virtual void SetupRewardCard(Mission mission, SceneObject? rewardCardObj) { }

    /// <param name="source">Runs loads that take time.</param>
    public virtual void Setup(Mission mission, Component source) { }
}
