namespace QV;

public static class GuildNavigationExtensions
{
    extension(SceneManager screens)
    {
        /// <summary>Gives the guild's current data to the screens in the history that show the player's guild. They show it when they open again.</summary>
        public void UpdateNavigationStackWithPlayerGuild()
        {
            if (ProfileManager.Player is not { InGuild: true, GuildInfo: { } guild }) return;
            foreach (var record in screens.NavigationStack)
            {
                if (record.Model is GuildDetailsSceneModel details && details.GuildInfo.GuildId == guild.GuildId) details.TakePlayersGuild();
                else if (record.Model is GuildChatSceneModel chat && chat.Guild?.GuildId == guild.GuildId) chat.Guild = guild;
            }
        }
    }

    extension(Analytics analytics)
    {
        /// <summary>Reports a step between two screens of guilds, with the player's own guild.</summary>
        public void GuildNavigation(Scene from, Scene to, string info = "", string gamerId = "", string fromInfo = "") =>
            analytics.GuildNavigation(ProfileManager.Player?.GuildInfo, $"{from}", fromInfo, $"{to}", info, "", gamerId);
    }
}
