using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The place of the reward's card, which fills it.</summary>
public sealed class DungeonQuestMissionRewardCardAnchor : DungeonQuestMissionElement
{
    private SceneObject? _rewardCardObj;

    public override void SetupRewardCard(Mission mission, SceneObject? rewardCardObj)
    {
        _rewardCardObj = rewardCardObj;
        rewardCardObj.Live()?.Rect.SetParentAndFill(Object);
    }

    public override List<SceneObject>? RecycleChildren()
    {
        var card = _rewardCardObj.Live();
        _rewardCardObj = null;
        return card is null ? null : [card];
    }
}
