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

        Data.TutorialOverrides.NotificationPromptId = Prompt(PromptType.Notifications, "Shall we send word?",
            "A boy with a bell could run over when your stamina is back, or when somebody has left you a present.", "SEND HIM", "NO BELLS");
        Data.AndroidRatingSettings = Members.Complete(new RatingSettings
        {
            RatingsUrl = "https://vantorial.example/rate", TutorialId = "ratings_2_prompt", Gate2 = new() { Rank = new() { Show = 5 } },
            UserPromptId = Prompt(PromptType.Ratings, "How was the play?", "A few stars at the door help others to find the theatre.", "GIVE STARS", "NOT NOW"),
        });

        Data.Toasts["new_quests"] = new("new_quests", "", Text("New tasks"), Text("Somebody has pinned notes to the board."));
        Bill("opening_night", PopupMessageTriggerGroup.StoreActivityMap, "greeting", "packs/first_lantern", "Opening night",
            "The lanterns are lit, the orchestra has found its glasses, and somebody has cut a hole into the moon. Good that you came!", "TAKE YOUR SEAT").MaxShown = 1;
        Bill("masquerade", PopupMessageTriggerGroup.StoreActivityMap, "invitation", "packs/moth_masquerade", "Masquerade",
            "The Moth Queen asks for a dance. Masks are at the door, and nobody goes home as himself.", "JOIN").Gate2 = new() { Event = new([Festivals.Masquerade], EventPhases.Main) };
        Bill("sunrise_trunk", PopupMessageTriggerGroup.StoreActivityMap, "shop", "packs/sunrise_trunk", "The Sunrise Trunk",
            "Nobody knows what is in it. At dawn it hums, and the stagehands swear that it knows the words.", "TO THE SHOP");
        Bill("welcome_back", PopupMessageTriggerGroup.ActivityMap, "greeting", "packs/dragon_parade", "There you are!",
            "The paper dragon has kept your place in the parade. It has also eaten your sandwich.", "ONWARDS").Gate2 = new() { Rank = new() { Show = 5 } };

        Step("gemcrush_1_battle1", "gemcrush_end", GemCrushHint);
        Step("notification_2_prompt", "notifcation_end", NotificationHint);
        Step("linkaccount_2_prompt", "linkaccount_end", LinkAccountHint);
        Step("ratings_2_prompt", "ratings_end", RatingHint);
    }

    private string Prompt(PromptType type, string title, string body, string accept, string decline)
    {
        var id = type.ToString();
        Data.UserPrompts[id] = Members.Complete(new UserPrompt
        {
            PromptId = id, PromptType = type, Title = Text(title), Body = Text(body), AcceptButton = Text(accept), DeclineButton = Text(decline),
        });
        return id;
    }

    /// <summary>A message that comes once a day and three times in all. Those that are written first come first.</summary>
    private PopupMessage Bill(string id, PopupMessageTriggerGroup where, string template, string picture, string title, string text, string action)
    {
        var words = $"message_{id}";
        Data.Templates[words] = [new("picture", AssetOf($"pictures/{picture}")), new("title", title), new("text", text), new("action", action)];
        return Data.PopupMessages[id] = Members.Complete(new PopupMessage
        {
            PopupMessageId = id, DisplayOrder = Data.PopupMessages.Count, TriggerGroup = where, RepeatSeconds = 24 * 60 * 60, MaxShown = 3,
            AssetId = AssetOf($"templates/messages/{template}"), TemplateIds = [words], TemplatePrefetch = [new(TemplateSymbolType.Sprite, $"pictures/{picture}")],
        });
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
