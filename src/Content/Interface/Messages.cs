using QV.Config;

namespace QV.Content;

/// <summary>Hints and popups that the game shows by itself.</summary>
public sealed class Messages : Chapter
{
    private const string RatingHint = "RatingHint", NotificationHint = "NotificationHint", LinkAccountHint = "LinkAccountHint", GemCrushHint = "GemCrushHint";

    public override void Write()
    {
        Data.TutorialOverrides.RatingHintId = RatingHint;
        Data.TutorialOverrides.NotificationHintId = NotificationHint;
        Data.TutorialOverrides.LinkAccountHintId = LinkAccountHint;

        Data.Toasts["new_quests"] = new("new_quests", "", Text("New tasks"), Text("Somebody has pinned notes to the board."));
        Data.PopupMessages["welcome_back"] = Members.Complete(new PopupMessage
        {
            PopupMessageId = "welcome_back", TriggerGroup = PopupMessageTriggerGroup.ActivityMap, RepeatSeconds = 24 * 60 * 60, MaxShown = 3,
        });

        Step("gemcrush_1_battle1", "gemcrush_end", GemCrushHint);
        Step("notification_2_prompt", "notifcation_end", NotificationHint);
        Step("linkaccount_2_prompt", "linkaccount_end", LinkAccountHint);
        Step("ratings_2_prompt", "ratings_end", RatingHint);
    }

    /// <summary>A state in which every player begins, and the hint that leads out of it.</summary>
    private void Step(string state, string next, string hint)
    {
        Data.TutorialStates[state] = new(state, TutorialPriority.Default, starting: true, "");
        Data.TutorialStates[next] = new(next, TutorialPriority.Hidden, starting: false, "");
        Data.TutorialTransitions.Add(new(state, next, hint));
        Rules.Hints[hint] = new([state], [next]);
    }
}
