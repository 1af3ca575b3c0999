namespace QV.Protocol;

/// <summary>
/// A request that the server may refuse although the player did nothing wrong, for example because another player has left.
/// The player sees a message, and the response completes without a payload. Other refusals restart the game, unless the
/// caller handles them.
/// </summary>
public interface IRefusable;

public partial class SendGiftsRequest : IRefusable;
public partial class ProfileEditRequest : IRefusable;
public partial class ProfileFetchRequest : IRefusable;
public partial class SearchPlayerRequest : IRefusable;
public partial class AutomaticSendGiftsRequest : IRefusable;
public partial class ClaimInboxCampaignRequest : IRefusable;
