using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Forgets which letters of the house were sent, so that they come again.</summary>
public sealed class UnclaimAdminMessages : Handler<UnclaimAdminMessagesRequest, UnclaimAdminMessagesResponse>
{
    public override UnclaimAdminMessagesResponse Handle(UnclaimAdminMessagesRequest request, Player player)
    {
        player.Notes.HouseLetters.Clear();
        player.Notes.LastHouseLetter = 0;
        return new();
    }
}
