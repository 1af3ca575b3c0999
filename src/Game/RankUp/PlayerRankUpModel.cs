using QV.Protocol;

namespace QV;

/// <summary>A rank that the player has gained. Stores the previous state for comparison.</summary>
public sealed class PlayerRankUpModel : SceneModel
{
    private PlayerRankUpModel(ThriftServer.Response<ProfileClaimRankUpResponse> response)
    {
        var player = ProfileManager.Player!;
        (Response, Stats) = (response, player.Stats!);
        Stamina = player.Currencies?.GetValueOrDefault(ConfigManager.Data.Settings.StaminaCurrencyId);
    }

    public override Scene Scene => Scene.PlayerRankUp;
    public override bool IsModal => true;
    public override ChromeLayout ChromeLayout => ChromeLayout.StatusBarBackgroundHidden;

    public ThriftServer.Response<ProfileClaimRankUpResponse> Response { get; }
    public Profile.Stats Stats { get; }
    public Profile.Currency? Stamina { get; }

    public static bool ShouldShowPlayerRankUpModal(SceneModel? sceneModel, IReadOnlyList<SceneRecord> modalStack) =>
        sceneModel?.Interruptions.HasFlag(Interruptions.Promotions) == true
        && ProfileManager.Player is { Stats: not null } player && !player.IsAtMaxPlayerRank() && player.HasPendingRankUp()
        && !modalStack.Any(static record => record.Model.Scene == Scene.PlayerRankUp);

    /// <summary>Creates a model that no rank is claimed for.</summary>
    public static PlayerRankUpModel Sample() => new(ThriftServer.MockRequest(
        ThriftServer.Request.For(new ProfileClaimRankUpRequest()),
        new ProfileClaimRankUpResponse([new([new(ConfigManager.Data.Settings.GoldCurrencyId, Config.LootItemType.Currency, 250)])])));

    /// <summary>Claims the rank immediately.</summary>
    public static PlayerRankUpModel CreateRankUpModel() => new(ThriftServer.Instance.Send(new ProfileClaimRankUpRequest()));
}
