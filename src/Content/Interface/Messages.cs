using QV.Config;

namespace QV.Content;

/// <summary>Popup messages that the game opens automatically, such as questions and news.</summary>
public sealed class Messages : Chapter
{
    /// <summary>News would interrupt beginners on their way to the first companion.</summary>
    private static Gate2 AfterFirstLessons => new() { Rank = new() { Show = 3 } };

    public override void Write()
    {
        Data.TutorialOverrides.NotificationPromptId = Prompt("bell", PromptType.Notifications, "Shall we send word?",
            "A boy with a bell could run over when your stamina is back, or when somebody has left you a present.", "SEND HIM", "NO BELLS", "first_lantern");
        Data.TutorialOverrides.NotificationReturningPlayerPromptId = Prompt("bell_again", PromptType.Notifications, "There is a boy at the door",
            "He has a bell, good shoes and nothing to do. Shall he run over when there is news for you?", "SEND HIM", "NO BELLS", "first_lantern");
        Data.AndroidRatingSettings = Members.Complete(new RatingSettings
        {
            RatingsUrl = "rate", TutorialId = "ratings_2_prompt", Gate2 = new() { Rank = new() { Show = 5 } },
            UserPromptId = Prompt("stars", PromptType.Ratings, "How was the play?", "A kind word helps others to find the theatre.", "CONTINUE", "NOT NOW", "royal_box"),
        });

        DailyMessage("opening_night", PopupMessageTriggerGroup.StoreActivityMap, "prologue", "packs/first_lantern", "Opening night",
            "The lanterns are lit, the orchestra has found its glasses, and somebody has cut the moon out of the sky. So good of you to come!", "WHAT HAPPENED?").MaxShown = 1;
        DailyMessage("masquerade", PopupMessageTriggerGroup.StoreActivityMap, "invitation", "packs/moth_masquerade", "Masquerade",
            "The Moth Queen has invited the whole town. Masks are at the door, and nobody goes home as himself.", "JOIN", $"Leaderboard/{Leaderboards.Masquerade}").Gate2 =
            new() { Operator = new(GateOp.AND, [AfterFirstLessons, new() { Event = new([Festivals.Masquerade], EventPhases.Main) }]) };
        DailyMessage("sunrise_trunk", PopupMessageTriggerGroup.StoreActivityMap, "shop", "packs/sunrise_trunk", "The Sunrise Trunk",
            "Nobody knows what is in it. At dawn it hums, and the stagehands swear that it knows the words.", "TO THE SHOP", $"GachaDetails/{Trunks.Sunrise}").Gate2 = AfterFirstLessons;
        var greeting = DailyMessage("welcome_back", PopupMessageTriggerGroup.ActivityMap, "greeting", "packs/dragon_parade", "There you are!",
            "The paper dragon has kept your place in the parade. It has also eaten your sandwich.", "ONWARDS");
        (greeting.Gate2, greeting.MaxShown) = (new() { Rank = new() { Show = 5 } }, 1);

        Notice("guild-locked-popup", "packs/dragon_parade", "Not yet", "The guilds want a higher rank. Play a few more missions, and come back.");
        Notice("guilds", "packs/guild_wardrobe", "What is a guild?", "Twelve people and one teapot. They help in your battles, send presents, and fight other guilds. You can leave whenever you like, but please take your hat.");
        Data.GuildSettings.InfoSceneLocation = "Popup/guilds";
        Notice("guild-welcome-popup", "packs/guild_wardrobe", "A hook of your own", "Somebody has written your name above it. In chalk, but still! The tea is in the pot, and the noise is only the rehearsal.");
        Notice("guild-create-popup", "packs/royal_box", "The house is open", "You have a guild! All it needs now is people. The first ones are already looking through the keyhole.");
        Notice("raid_bosses", "packs/dragon_parade", "Too big for one", "Most of these are too much for one. Strike first, then call your friends. When one falls, everybody who fought it is paid. Against the night orchestra, each hero and relic can fight only once.");
        Notice("battle_of_lamps", "packs/first_lantern", "The Battle of Lamps", "With five members or more, your guild meets another one every day. You have three attacks: fell the heroes who guard their lamps. The guild with more kills wins trophies, and after six days the jury hands out frames and prizes.");
        Notice("awakening", "packs/first_lantern", "Nobody wakes alone", "Let a second one of the same hero, or an earlier form, do the chores. Your hero wakes up a little more and grows stronger for good. The helper doesn't come back.");
        Data.Settings.AwakeningInfoSceneLocation = "Popup/awakening";
        Notice("prop_cellar", "packs/sunrise_trunk", "The Prop Cellar", "Every room down here has a rule of its own. Read it before you go in. Winners often find a key, and all the keys fit one wardrobe.");
        Notice("interval_kitchen", "packs/first_lantern", "The Interval Kitchen", "Open for a quarter of an hour, twice an hour. The cooks are in a hurry, and they pay in cordials for your heroes.");
        Notice("locked_wardrobe", "packs/moth_masquerade", "The Locked Wardrobe", "Each costume costs a key from the Prop Cellar. Try them in any order. There is paint in the pockets, and now and then a piece of a new costume.");
        Notice(Trunks.MayLeave, "packs/moth_masquerade", "The secret drawer is empty", "You can take what is left, or go on to the next cabinet.");
        Notice(Trunks.Emptied, "packs/moth_masquerade", "Nothing left", "Not even a moth. The next cabinet is open.");
        Notice(Trunks.LastEmptied, "packs/moth_masquerade", "Nothing left", "Not even a moth.");
    }

    /// <summary>Adds a message that is only opened by code.</summary>
    /// <param name="location">The place that its button opens. Without it, the button closes the message.</param>
    private void Notice(string id, string picture, string title, string text, string action = "ALL RIGHT", string? location = null) =>
        DailyMessage(id, PopupMessageTriggerGroup.Any, location is null ? "greeting" : "invitation", picture, title, text, action, location).Gate2 =
            new() { Disabled = new() };

    private string Prompt(string id, PromptType type, string title, string body, string accept, string decline, string picture)
    {
        Data.UserPrompts[id] = Members.Complete(new Config.UserPrompt
        {
            PromptId = id, PromptType = type, Title = Text(title), Body = Text(body), AcceptButton = Text(accept), DeclineButton = Text(decline),
            LayoutAssetId = AssetOf("templates/messages/prompt"), ImageAssetId = AssetOf($"pictures/packs/{picture}"),
        });
        return id;
    }

    /// <summary>Adds a message that shows once a day and three times in total. The order of calls is their priority.</summary>
    /// <param name="location">The place that the button opens, for templates with such a button.</param>
    private PopupMessage DailyMessage(
        string id, PopupMessageTriggerGroup where, string template, string picture, string title, string text, string action, string? location = null)
    {
        var templateId = AddTemplate($"message_{id}", [("picture", AssetOf($"pictures/{picture}")), ("title", title), ("text", text), ("action", action),
            .. location is null ? [] : new[] { ("location", location) }]);
        return Data.PopupMessages[id] = Members.Complete(new PopupMessage
        {
            PopupMessageId = id, DisplayOrder = Data.PopupMessages.Count, TriggerGroup = where, RepeatSeconds = 24 * 60 * 60, MaxShown = 3,
            AssetId = AssetOf($"templates/messages/{template}"), TemplateIds = [templateId], TemplatePrefetch = [new(TemplateSymbolType.Sprite, $"pictures/{picture}")],
        });
    }
}
