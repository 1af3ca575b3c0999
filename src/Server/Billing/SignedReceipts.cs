using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace QV.Server;

/// <summary>
/// The receipts of the server's own billing service. The key that signs them is created when it is first needed, and never
/// leaves the database.
/// </summary>
internal sealed class SignedReceipts : IReceiptReader
{
    private const string KeyName = "receipts";

    public static (string Text, string Signature) Write(Receipt receipt, DateTime bought, GameState game)
    {
        var text = JsonSerializer.Serialize(new Dictionary<string, object?>
        {
            ["orderId"] = receipt.OrderId, ["productId"] = receipt.ProductId, ["purchaseTime"] = bought.UnixMilliseconds,
            ["purchaseToken"] = GameState.Digest(receipt.OrderId),
            ["expiryTime"] = receipt.End is { } end ? end.UnixMilliseconds : null,
        });
        using var key = KeyOf(game);
        return (text, Convert.ToBase64String(key.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256)));
    }

    public Receipt? Read(string text, string signature, GameState game)
    {
        var signed = new byte[signature.Length];
        if (!Convert.TryFromBase64String(signature, signed, out var length)) return null;
        using (var key = KeyOf(game))
            if (!key.VerifyData(Encoding.UTF8.GetBytes(text), signed.AsSpan(0, length), HashAlgorithmName.SHA256)) return null;
        using var receipt = JsonDocument.Parse(text);
        var (root, end) = (receipt.RootElement, receipt.RootElement.GetProperty("expiryTime"));
        return new(root.GetProperty("orderId").GetString()!, root.GetProperty("productId").GetString()!,
            end.ValueKind == JsonValueKind.Null ? null : DateTime.UnixEpoch.AddMilliseconds(end.GetInt64()));
    }

    public bool Accept(Receipt receipt, Player player)
    {
        var game = player.Game;
        if (!game.IsDeveloper && !Allowance.OfPlayer(player).TryPay(game.Rules.BillingPrices.GetValueOrDefault(receipt.ProductId)?.Cents ?? 0)) return false;
        if (receipt.End is { } end) game.Database.Run("UPDATE orders SET ends = ?2 WHERE id = ?1", receipt.OrderId, end.UnixSeconds);
        return true;
    }

    private static ECDsa KeyOf(GameState game)
    {
        if (game.Database.Get<byte[]>("SELECT value FROM secrets WHERE name = ?1", KeyName) is { } stored)
        {
            var known = ECDsa.Create();
            known.ImportPkcs8PrivateKey(stored, out _);
            return known;
        }
        var created = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        game.Database.Run("INSERT INTO secrets (name, value) VALUES (?1, ?2)", KeyName, created.ExportPkcs8PrivateKey());
        return created;
    }
}
