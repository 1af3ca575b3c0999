/*
 * Names the states of the tutorials, as strings whose value equals the name of the constant. The
 * number in a name is the place of the step in its tutorial, and end states have none: gacha goes
 * from gacha_1_open through gacha_2_leader to gacha_end. EditorTutorialIds repeats the steps in a
 * list of its own, so a new step has to be added there as well.
 */
namespace QV.Config;

/// <summary>The tutorial states: the steps in order, and the end state of each tutorial.</summary>
public static class Config_TutorialConstants
{
    /// <summary>
    /// The values of constants are compiled into the assemblies that use them, so these must be
    /// rebuilt after a change. In return, the constants can serve as case labels.
    /// </summary>
    public const string main_1_battle1 = "main_1_battle1";
    public const string main_2_battle2 = "main_2_battle2";
    public const string main_3_battle3 = "main_3_battle3";
    public const string main_4_battle4 = "main_4_battle4";
    /// <summary>
    /// Code that goes through EditorTutorialIds doesn't meet this state: there, main_4_battle4 is
    /// followed directly by gacha_1_open.
    /// </summary>
    public const string main_end = "main_end";

    public const string gacha_1_open = "gacha_1_open";
    public const string gacha_2_leader = "gacha_2_leader";
    public const string gacha_end = "gacha_end";

    public const string name_1_wait = "name_1_wait";
    public const string name_2_prompt = "name_2_prompt";
    public const string name_3_continue = "name_3_continue";
    public const string name_end = "name_end";

    public const string ratings_1_wait = "ratings_1_wait";
    public const string ratings_2_prompt = "ratings_2_prompt";
    public const string ratings_end = "ratings_end";

    public const string notification_1_wait = "notification_1_wait";
    public const string notification_2_prompt = "notification_2_prompt";
    public const string notifcation_end = "notifcation_end";

    public const string fusion_1_upgrade = "fusion_1_upgrade";
    public const string fusion_2_fortune = "fusion_2_fortune";
    public const string fusion_end = "fusion_end";

    public const string team_1_hint = "team_1_hint";
    public const string team_end = "team_end";

    /// <summary>
    /// The states of alliesSearch and alliesInvite begin with the same letters, so a search by
    /// prefix needs the underscore: allies_ matches only this step and its end state.
    /// </summary>
    public const string allies_1_hint = "allies_1_hint";
    public const string allies_end = "allies_end";

    public const string alliesSearch_1_hint = "alliesSearch_1_hint";
    public const string alliesSearch_end = "alliesSearch_end";

    public const string alliesInvite_1_hint = "alliesInvite_1_hint";
    public const string alliesInvite_end = "alliesInvite_end";

    public const string inboxMessages_1_hint = "inboxMessages_1_hint";
    public const string inboxMessages_end = "inboxMessages_end";

    public const string inboxFriends_1_hint = "inboxFriends_1_hint";
    public const string inboxFriends_end = "inboxFriends_end";

    public const string book_1_hint = "book_1_hint";
    public const string book_end = "book_end";

    /// <summary>
    /// Here too, only the prefix with the underscore, catalyst_, leaves out the catalystDetails
    /// states.
    /// </summary>
    public const string catalyst_1_hint = "catalyst_1_hint";
    public const string catalyst_end = "catalyst_end";

    public const string catalystDetails_1_hint = "catalystDetails_1_hint";
    public const string catalystDetails_end = "catalystDetails_end";

    public const string evolve_1_hint = "evolve_1_hint";
    public const string evolve_end = "evolve_end";

    public const string awaken_1_hint = "awaken_1_hint";
    public const string awaken_end = "awaken_end";

    public const string addfriend_1_wait = "addfriend_1_wait";
    public const string addfriend_end = "addfriend_end";

    /// <summary>
    /// EditorTutorialIds has the two steps of this tutorial earlier, between fusion_2_fortune and
    /// team_1_hint, so the order of that list can't be derived from the order of the constants.
    /// </summary>
    public const string herodetails_1_wait = "herodetails_1_wait";
    public const string herodetails_2_highlight = "herodetails_2_highlight";
    public const string herodetails_end = "herodetails_end";

    public const string linkaccount_1_wait = "linkaccount_1_wait";
    public const string linkaccount_2_prompt = "linkaccount_2_prompt";
    public const string linkaccount_end = "linkaccount_end";

    public const string guild_1_wait = "guild_1_wait";
    public const string guild_2_highlight = "guild_2_highlight";
    public const string guild_end = "guild_end";

    /// <summary>
    /// The ending battle1 also occurs in main_1_battle1, so only the whole value identifies the
    /// step.
    /// </summary>
    public const string gemcrush_1_battle1 = "gemcrush_1_battle1";
    public const string gemcrush_end = "gemcrush_end";

    /// <summary>Only the steps, without the end states.</summary>
    public static IReadOnlyList<string> EditorTutorialIds { get; } =
    [
        main_1_battle1, main_2_battle2, main_3_battle3, main_4_battle4, gacha_1_open, gacha_2_leader, name_1_wait,
        name_2_prompt, name_3_continue, ratings_1_wait, ratings_2_prompt, notification_1_wait, notification_2_prompt,
        fusion_1_upgrade, fusion_2_fortune, herodetails_1_wait, herodetails_2_highlight, team_1_hint, allies_1_hint,
        alliesSearch_1_hint, alliesInvite_1_hint, inboxMessages_1_hint, inboxFriends_1_hint, book_1_hint, catalyst_1_hint,
        catalystDetails_1_hint, evolve_1_hint, awaken_1_hint, addfriend_1_wait, linkaccount_1_wait, linkaccount_2_prompt,
        guild_1_wait, guild_2_highlight, gemcrush_1_battle1,
    ];
}
