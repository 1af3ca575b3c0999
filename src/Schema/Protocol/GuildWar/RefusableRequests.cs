namespace QV.Protocol.GuildWar;

// The player may have left the guild, or the match may be over.
public partial class GuildWarMatchDetailsRequest : IRefusable;
public partial class GuildWarChatPostRequest : IRefusable;
