namespace QV.Server;

/// <summary>Reads the receipts of a billing service. Redeeming purchases depends on nothing else of it.</summary>
public interface IReceiptReader
{
    /// <returns>Null if the service didn't sign the receipt.</returns>
    Receipt? Read(string text, string signature, GameState game);

    /// <summary>Called before an order is granted for the first time. If it returns false, the order stays in the platform's store.</summary>
    bool Accept(Receipt receipt, Player player) => true;
}
