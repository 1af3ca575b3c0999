using QV.Protocol.Auth;

namespace QV;

/// <summary>The platform accounts that are linked to the player, by their ids and in the server's order.</summary>
public sealed class LinkedAccountRegistry
{
    private readonly OrderedDictionary<string, LinkedAccount> _registry = [];

    public void UpdateLinkedAccount(LinkedAccount account) => _registry[account.ExternalId] = account;

    public void RemoveLinkedAccountsAll() => _registry.Clear();

    public LinkedAccount? LinkedAccountWithType(LinkedAccountType type) => _registry.Values.FirstOrDefault(account => account.LinkedAccountType == type);

    /// <summary>Ignores account types that the game doesn't support.</summary>
    public bool IsAccountLinked(LinkedAccountType type) =>
        type is LinkedAccountType.GameCenter or LinkedAccountType.GooglePlay && LinkedAccountWithType(type) is not null;
}
