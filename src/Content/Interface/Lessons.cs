using QV.Config;

namespace QV.Content;

/// <summary>The tutorial: its states, the hints that advance it, and illustrated stories.</summary>
public sealed class Lessons : Chapter
{
    /// <summary>Players who win this mission or a later one without a new leader want to keep the old one.</summary>
    private const string LeaderMission = "moonlit_meadow_6";

    private const string RatingHint = "RatingHint", NotificationHint = "NotificationHint", LinkAccountHint = "LinkAccountHint", GemCrushHint = "GemCrushHint", RaidBossHint = "RaidBossHint";

    public override void Write()
    {
        Data.TutorialOverrides.RatingHintId = RatingHint;
        Data.TutorialOverrides.NotificationHintId = NotificationHint;
        Data.TutorialOverrides.LinkAccountHintId = LinkAccountHint;

        FirstBattles("moonlit_meadow_1", "moonlit_meadow_2", "moonlit_meadow_3", "moonlit_meadow_4");
        PowerUp("r1_light_guardian_e1");
        FirstDefeat();
        Name("moonlit_meadow_5");
        Data.TutorialOverrides.AddFriendMission = "moonlit_meadow_6";
        Step(Config_TutorialConstants.addfriend_1_wait, Config_TutorialConstants.addfriend_end, Hint("AddFriendHint", "friends", "A friend for the road", "Ask your ally to stay. Friends go on missions for you, and each new one brings honour."));
        // A hand points at the map tab until the player has opened it.
        Step("main_2_battle2", "main_3_battle3", Hint("map", "pin", "This way to the stages", "Every lantern on the map lights one of them."), TutorialPriority.Main, "templates/lessons/map");
        Step("allies_1_hint", "allies_end", Hint("guest", "friends", "Who joins you tonight?", "Most missions have room for a guest, the leader of another player."), view: "templates/lessons/guest");
        Step("inboxMessages_1_hint", "inboxMessages_end", Hint("letters", "mail", "Your letters", "Presents wait here, and so do friends."), TutorialPriority.Low, "templates/lessons/letters");
        Step("raidBosses_1_hint", "raidBosses_end", RaidBossHint, TutorialPriority.Low, "templates/lessons/raidBosses");
        Guilds();
        FirstCompanion();
        Step("gemcrush_1_battle1", "gemcrush_end", GemCrushHint);
        // Two pairs of power gems wait side by side.
        Data.TutorialOverrides.TutorialGemCrushGemIds = "F0 W0 E0 L0 D0 H0 F0  E0 D0 L0 W0 F0 E0 L0  W0 L0 F1 F1 H0 D0 W0  D0 F0 W0 E0 L1 L1 E0  L0 E0 D0 W0 F0 H0 D0";
        Step("notification_2_prompt", "notifcation_end", NotificationHint);
        Step("linkaccount_2_prompt", "linkaccount_end", LinkAccountHint);
        Step("ratings_2_prompt", "ratings_end", RatingHint);

        Story("prologue", "story",
            ("The Paper Theatre", "Every evening somebody lights the lamps, and a whole world of cut card wakes up."),
            ("The Cutter", "One night he came with his scissors. He cut out the moon, and wears it as the lining of his cape."),
            ("What is missing", "Then a cloud was gone, a house, a friend. Through the holes one sees the dark backstage."),
            ("Wake up, Tansy!", "Marlow, the stage manager, has opened the old trunk."));
        var lantern = Page("prologue", 5, "", "Take your lantern!", "Somebody has to find those scissors.");
        (lantern.AssetId, lantern.Animation) = (Tansy(), "Idle");
        Story("gemcrush", "how",
            ("Their great moment", "A hero whose bar is full waits for your sign. Tap twice, and the skill is cast."),
            ("Gem crush", "Four or five in one line leave a power gem. Swap two of those, and watch!"));
        Data.TutorialAnimatics["gemcrush_2"].OverlayAssetId = AssetOf("templates/lessons/gemCrush");

        // Maps open these stories by the region's id.
        Page("moonlit_meadow", 1, "story_meadow", "A night light", "The moon is back, sewn on with red thread. The Moth Queen only wanted a night light.");
        Page("ember_bazaar", 1, "story_bazaar", "All the colours", "All the colours were in his box. He says he was keeping them fresh.");
        Page("tide_pool", 1, "story_tide", "The parade", "The whale is towing the light home. He calls it a parade.");
        Page("thorn_garden", 1, "story_garden", "That way", "The bear is much happier as a hedge. The Cutter? That way.");
        Page("attic_of_stars", 1, "story_attic", "One place is empty", "A box of dolls that nobody finished. One place is empty.");
        Page("grand_theatre", 1, "story_theatre_1", "The Cutter", "No monster under the mask. Just a doll whom everybody forgot to finish.");
        Page("grand_theatre", 2, "story_theatre_2", "A coat of many colours", "So they finish making him. Everybody gives a piece of their coat.");
        Page("grand_theatre", 3, "story_theatre_3", "Opening night!", "The scissors rest, he takes a bow, and Marlow has dust in both eyes.");
    }

    /// <summary>Runs after the chapters that add missions.</summary>
    public override void Revise()
    {
        var campaign = Campaign.MissionsInOrder(Data).Where(static mission => mission.ParentType == MissionParentType.Region);
        foreach (var mission in campaign.SkipWhile(static mission => mission.MissionId != LeaderMission))
            Rules.Victories.TryAdd(mission.MissionId, Rules.NewLeader!);
    }

    /// <summary>The main tutorial. Winning each battle starts the next step. New players start in the first battle.</summary>
    private void FirstBattles(params string[] missions)
    {
        var lessons = Data.TutorialOverrides;
        lessons.Battle1Mission = missions[0];
        lessons.Battle2Mission = missions[1];
        lessons.Battle3Mission = missions[2];
        lessons.Battle4Mission = missions[3];
        // Extra time, so that players can watch the effects of a match and find the next one.
        (lessons.TutorialBoardHintTime, lessons.TutorialBoardExtraTimes, lessons.TutorialBoardMinMovesForNewBoard) = (3, [5, 3, 2], 5);

        string[] states = ["main_1_battle1", "main_2_battle2", "main_3_battle3", "main_4_battle4", "main_end"];
        Data.TutorialStates[states[0]] = new(states[0], TutorialPriority.Main, starting: true, AssetOf("templates/lessons/battle"));
        foreach (var state in states[1..4]) Data.TutorialStates[state] = new(state, TutorialPriority.Main, starting: false, "");
        Data.TutorialStates[states[4]] = new(states[4], TutorialPriority.Hidden, starting: false, "");
        foreach (var (place, mission) in missions.Index()) Rules.Victories[mission] = new([.. states[..(place + 1)]], [states[place + 1]]);
        Rules.Victories[missions[^1]].Opens.Add(Config_TutorialConstants.gacha_1_open);
    }

    /// <summary>
    /// Adds the states for opening the first trunk, and for making the hero inside the leader. The lesson about power-ups
    /// follows.
    /// </summary>
    private void FirstCompanion()
    {
        const int LeaderRarity = 2;
        var (opening, leading, end) = (Config_TutorialConstants.gacha_1_open, Config_TutorialConstants.gacha_2_leader, Config_TutorialConstants.gacha_end);
        // In this state the home screen shows only the first trunks.
        Data.TutorialStates[opening] = new(opening, TutorialPriority.Main, starting: false, AssetOf("templates/lessons/companion"));
        Hint("companion", "friends", "Who shall come with you?", "Three wait at home, and one of them may join your team.");
        Data.TutorialStates[leading] = new(leading, TutorialPriority.Main, starting: false, AssetOf("templates/lessons/leader"));
        Data.TutorialStates[end] = new(end, TutorialPriority.Hidden, starting: false, "");
        Data.TutorialOverrides.TutorialLeaderSelectRarity = LeaderRarity;
        Hint("leader", "crown", "Who shall lead?", "Your companion has joined the team. Tap your leader, then SWAP the two.");
        Rules.NewLeader = new([leading], [end, Config_TutorialConstants.fusion_1_upgrade]);
    }

    /// <summary>When guilds open, a hand points at their tab until the player has been there. The server begins the second state, and ends both when the player joins one.</summary>
    private void Guilds()
    {
        var waiting = Config_TutorialConstants.guild_1_wait;
        Data.TutorialStates[waiting] = new(waiting, TutorialPriority.Hidden, starting: true, "");
        Step(Config_TutorialConstants.guild_2_highlight, Config_TutorialConstants.guild_end, Hint("guild", "guild", "Find your people", "A guild helps in battles, sends presents, and always knows where the biscuits are."), TutorialPriority.Low, "templates/lessons/guild");
        Data.TutorialStates[Config_TutorialConstants.guild_2_highlight].Starting = false;
    }

    /// <summary>After that mission, the maps ask players for their name.</summary>
    private void Name(string mission)
    {
        const string NameHint = "NameHint";
        var (waiting, asking, end) = (Config_TutorialConstants.name_1_wait, Config_TutorialConstants.name_2_prompt, Config_TutorialConstants.name_end);
        Data.TutorialOverrides.NameMission = mission;
        Data.TutorialStates[waiting] = new(waiting, TutorialPriority.Hidden, starting: true, "");
        Data.TutorialStates[asking] = new(asking, TutorialPriority.Default, starting: false, "");
        Data.TutorialStates[end] = new(end, TutorialPriority.Hidden, starting: false, "");
        Rules.Victories[mission] = new([waiting], [asking]);
        Rules.Hints[NameHint] = new([asking], [end]);
    }

    /// <summary>The first power-up is free. The server ends the state when it is done.</summary>
    /// <param name="material">The hero that players spend on it, who must not be theirs yet: the lesson marks and accepts all heroes with this id.</param>
    private void PowerUp(string material)
    {
        Data.TutorialOverrides.XpCard = material;
        Hint("powerUp", "power", "Your heroes can grow", "Tap one of your team, then POWER UP. The first time is on the house.");
        Hint("understudy", "heroes", "An understudy", "He is only lent for this lesson. Tap him, then POWER UP: he makes your hero grow.");
        Data.TutorialStates[Config_TutorialConstants.fusion_1_upgrade] = new(Config_TutorialConstants.fusion_1_upgrade, TutorialPriority.Default, starting: false, AssetOf("templates/lessons/powerUp"));
        Data.TutorialStates[Config_TutorialConstants.fusion_end] = new(Config_TutorialConstants.fusion_end, TutorialPriority.Hidden, starting: false, "");
    }

    /// <summary>
    /// After the first defeat of a player who has cordials, the map explains that heroes can grow, and arrows lead to the page of the best one.
    /// It shows where to power up.
    /// </summary>
    private void FirstDefeat()
    {
        var (waiting, leading, end) = (Config_TutorialConstants.herodetails_1_wait, Config_TutorialConstants.herodetails_2_highlight, Config_TutorialConstants.herodetails_end);
        Data.TutorialStates[waiting] = new(waiting, TutorialPriority.Hidden, starting: true, "");
        Data.TutorialStates[leading] = new(leading, TutorialPriority.Default, starting: false, AssetOf("templates/lessons/defeat"));
        Data.TutorialStates[end] = new(end, TutorialPriority.Hidden, starting: false, "");
        Rules.Defeat = new([waiting], [leading]);
        Hint("defeat", "power", "Stronger heroes win", "You have cordials! Open your team, tap a hero, and POWER UP. Then try again.");
        Rules.Hints[Hint("training", "power", "Time for a cordial", "POWER UP takes cordials, and heroes that you don't need.")] = new([leading], [end]);
    }

    /// <summary>The pages of a story, each with its picture from <c>pictures/tutorial</c>.</summary>
    private void Story(string group, string pictures, params (string Title, string Text)[] pages)
    {
        foreach (var (index, page) in pages.Index()) Page(group, index + 1, $"{pictures}_{index + 1}", page.Title, page.Text);
    }

    private TutorialAnimatic Page(string group, int number, string picture, string title, string text) => Data.TutorialAnimatics[$"{group}_{number}"] = Members.Complete(new TutorialAnimatic
    {
        AnimaticId = $"{group}_{number}", GroupId = group, AssetId = picture == "" ? "" : AssetOf($"pictures/tutorial/{picture}"), TitleText = Text(title), BodyText = Text(text),
    });

    /// <summary>Returns the moving figure of the first hero.</summary>
    private string Tansy()
    {
        var figure = AssetOf("figures/heroes/r2_fire_warden");
        Data.Assets[figure].AssetType = AssetType.HeroAnimated;
        return figure;
    }

    /// <summary>Adds a toast that advances the tutorial when it was shown.</summary>
    private string Hint(string id, string icon, string title, string text)
    {
        Data.Toasts[id] = new(id, AssetOf($"pictures/icons/{icon}"), Text(title), Text(text));
        return id;
    }

    /// <summary>A state in which every player begins, unless an earlier lesson leads to it, and the hint that leads out of it.</summary>
    /// <param name="view">The template that the lesson shows above screens.</param>
    private void Step(string state, string next, string hint, TutorialPriority priority = TutorialPriority.Default, string view = "")
    {
        var isLater = Data.TutorialStates.ContainsKey(state);
        Data.TutorialStates[state] = new(state, priority, starting: !isLater, view == "" ? "" : AssetOf(view));
        if (!Data.TutorialStates.ContainsKey(next)) Data.TutorialStates[next] = new(next, TutorialPriority.Hidden, starting: false, "");
        Data.TutorialTransitions.Add(new(state, next, hint));
        Rules.Hints[hint] = new([state], [next]);
    }
}
