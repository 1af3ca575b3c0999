using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Takes all skins away. The heroes wear their first one again.</summary>
public sealed class ResetUnlockedSkins : Handler<ResetUnlockedSkinsRequest, ResetUnlockedSkinsResponse>
{
    public override ResetUnlockedSkinsResponse Handle(ResetUnlockedSkinsRequest request, Player player)
    {
        (player.Profile.Skins, player.Profile.NewSkins) = ([], []);
        foreach (var hero in player.Heroes.Values) hero.Skin = ProfileConstants.NoSkin;
        return new();
    }
}
