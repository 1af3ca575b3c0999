using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The chat of the player's guild, the first screen of the guild tab for its members.</summary>
public sealed class GuildChatSceneModel : SceneModel
{
    public GuildChatSceneModel() => VerticalNormalizedPosition = 0;

    public GuildInfo? Guild { get; set; }

    /// <summary>Shared with the profile.</summary>
    public List<GuildChatMessage> Messages { get; private set; } = [];

    public GuildOnlineMemberCounter OnlineMemberCounter { get; } = new();

    public override Scene Scene => Scene.GuildChat;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Guild;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.TabButtonsBar;
    public override string NavigationBarContext => "GUILD_CHAT";
    public override string AnalyticsDetails => Guild?.GuildId ?? "";
    public override string NavigationId => "";

    private static Player? Player => ProfileManager.Player;

    public override bool IsOver => Player is not { InGuild: true };

    /// <summary>The first screen of the guild's tab for players without a guild.</summary>
    public override SceneModel? Successor => IsOver ? new GuildLandingSceneModel() : null;

    /// <summary>The successor of screens for players without a guild, when a guild has accepted the player. Null before that.</summary>
    public static SceneModel? OfNewMember => Player is { InGuild: true } ? new GuildChatSceneModel() : null;

    public void ReloadYourGuildInfo()
    {
        if (Player is { InGuild: true } player) (Guild, Messages) = (player.GuildInfo, player.AllGuildChatMessages);
    }

    /// <summary>Gives older messages the ranks that their senders have now.</summary>
    public void ReloadChatGuildMembers()
    {
        var types = new Dictionary<string, GuildMemberType>();
        foreach (var member in Player?.GuildMembers ?? [])
            if (member.GuildBasicInfo is { } guild) types[member.GamerId] = guild.MemberType;
        foreach (var message in Messages)
            if (message.Member?.GuildBasicInfo is { } guild && types.TryGetValue(message.Member.GamerId, out var type)) guild.MemberType = type;
    }
}
