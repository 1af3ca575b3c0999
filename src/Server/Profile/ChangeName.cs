using QV.Protocol;

namespace QV.Server;

/// <summary>Changes the player's name, and uses up one rename.</summary>
public sealed class ChangeName : Handler<PlayerDisplayChangeRequest, PlayerDisplayChangeResponse>
{
    public override PlayerDisplayChangeResponse Handle(PlayerDisplayChangeRequest request, Player player)
    {
        var name = request.Display.Trim();
        PlayerNames.Check(name, player);
        if (name == player.Name) return new();
        if (!player.TryPay(player.Game.Config.Settings.AvailableRenamesCurrencyId, 1)) throw new Refusal(ErrorReason.Unknown, "no renames are left");
        player.Name = name;
        return new();
    }
}
