namespace QV.Protocol.Guild;

// The guild may have changed since the player saw it.
public partial class GuildMembersListRequest : IRefusable;
public partial class GuildSuggestionsRequest : IRefusable;
public partial class GuildEditRequest : IRefusable;
public partial class GuildChatPostRequest : IRefusable;
public partial class GuildInviteSendRequest : IRefusable;
public partial class GuildInviteDeclineRequest : IRefusable;
