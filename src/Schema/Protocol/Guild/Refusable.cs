namespace QV.Protocol.Guild;

public partial class GuildMembersListRequest : IRefusable;
public partial class GuildSuggestionsRequest : IRefusable;
public partial class GuildInviteSendRequest : IRefusable;
public partial class GuildInviteDeclineRequest : IRefusable;
public partial class GuildEditRequest : IRefusable;
public partial class GuildChatPostRequest : IRefusable;
