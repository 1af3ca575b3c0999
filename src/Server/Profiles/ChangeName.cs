using QV.Protocol;

namespace QV.Server;

/// <summary>Changes the player's name, and uses up one rename.</summary>
public sealed class ChangeName : Handler<PlayerDisplayChangeRequest, PlayerDisplayChangeResponse>
{
    public override PlayerDisplayChangeResponse Answer(PlayerDisplayChangeRequest ask, Player player)
    {
        var name = ask.Display.Trim();
        PlayerNames.Check(name, player);
        if (name == player.Name) return new();
        if (!player.Pay(player.Realm.Config.Settings.AvailableRenamesCurrencyId, 1)) throw new Refusal(ErrorReason.Unknown, "no renames are left");
        player.Name = name;
        return new();
    }
}
