using QV.Protocol.Auth;

namespace QV.Server;

public sealed class ListLinkedAccounts : Handler<LinkedAccountsRequest, LinkedAccountsResponse>
{
    public override LinkedAccountsResponse Handle(LinkedAccountsRequest request, Player player) => new() { LinkedAccounts = Links.Of(player) };
}
