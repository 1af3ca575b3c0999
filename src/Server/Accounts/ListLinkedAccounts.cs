using QV.Protocol.Auth;

namespace QV.Server;

public sealed class ListLinkedAccounts : Handler<LinkedAccountsRequest, LinkedAccountsResponse>
{
    public override LinkedAccountsResponse Answer(LinkedAccountsRequest ask, Player player) => new() { LinkedAccounts = Links.Of(player) };
}
