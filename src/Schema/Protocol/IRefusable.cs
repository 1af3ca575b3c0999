namespace QV.Protocol;

/// <summary>
/// A request that the server may refuse without a text for players, although the player did nothing wrong. The player sees a
/// general message, and the response completes without a payload. Other refusals without such a text restart the game, unless
/// the caller handles them.
/// </summary>
public interface IRefusable;

public partial class SendGiftsRequest : IRefusable;
public partial class ProfileEditRequest : IRefusable;
public partial class ProfileFetchRequest : IRefusable;
public partial class SearchPlayerRequest : IRefusable;
public partial class AutomaticSendGiftsRequest : IRefusable;
public partial class ClaimInboxCampaignRequest : IRefusable;
