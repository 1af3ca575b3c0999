using QV.Config;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>Whether the player still has to win the very first battle.</summary>
    public bool IsInFirstBattle(string missionId) =>
        missionId == Game.Config.TutorialOverrides.Battle1Mission && Profile.TutorialStates?.Contains(Config_TutorialConstants.main_1_battle1) == true;

    /// <summary>Advances the tutorial: states that wait for this step end, and their successors begin.</summary>
    public void AdvanceTutorial(HintStep step)
    {
        var states = Profile.TutorialStates ??= [];
        if (states.RemoveAll(step.Closes.Contains) > 0) states.AddRange(step.Opens.Except(states).ToList());
    }
}
