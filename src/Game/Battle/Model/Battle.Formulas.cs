using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>Provides numbers, variables and currencies to the formulas and conditions of skills.</summary>
public sealed partial class Battle
{
    private readonly Dictionary<string, BattleCurrencyToken> _tokens = [];

    public IExpressionContextProvider? ParentSource => null;
    public ExprVarType ProviderType => ExprVarType.Battle;

    public double GetVar(string exprVarId) => _exprVars.Get(exprVarId);

    /// <inheritdoc cref="VariableStore.Find"/>
    public double? FindVar(string exprVarId) => _exprVars.Find(exprVarId);

    public void SetVar(string exprVar, double value) => _exprVars.Set(exprVar, value);

    public bool TryGetValue(ExprOp key, out double value)
    {
        double? result = key switch
        {
            ExprOp.pRHP => CurrentTeamHealthPoints,
            ExprOp.pMHP => MaxTeamHealthPoints,
            ExprOp.hCOUNT => Math.Max(1, TeamHeroes.Count),
            ExprOp.COMBO => TurnMatchComboCount,
            ExprOp.pRCV => RCVForTeam(),
            ExprOp.wCOUNT => CountLivingEnemies(),
            ExprOp.WAVE => CurrentWaveIdx,
            _ => null,
        };
        value = result ?? 0;
        return result is not null;
    }

    internal int CountLivingEnemies()
    {
        var count = 0;
        foreach (var enemy in CurrentWave?.Enemies ?? [])
            if (enemy.CurrentHealthPoints > 0) count++;
        return count;
    }

    // --- Tokens and currencies

    /// <summary>Stores the token, and replaces an earlier one for the same currency.</summary>
    public void UpdateBattleCurrency(BattleCurrencyToken token) => _tokens[token.CurrencyId] = token;

    public bool HasToken(string? currencyid) =>
        !string.IsNullOrEmpty(currencyid) && _tokens.TryGetValue(currencyid, out var token)
            && token.ExpiryDate.ToDateTime() > _game.Now();

    public bool HasAnyToken(string? currencyid, List<string>? currencies) => HasToken(currencyid) || currencies?.Exists(HasToken) == true;

    /// <summary>
    /// Whether the player's amount of one of the currencies meets the comparison. Includes what has recharged since the server's last update.
    /// </summary>
    public bool HasAnyCurrencies(List<string>? currencies, ComparisonType cmp, double value)
    {
        var (owned, amount) = (_game.Player?.Currencies, (long)value);
        return currencies?.Exists(id => owned?.GetValueOrDefault(id) is { } balance && balance.GetEstimatedAmountNow(balance.Max) is var current && cmp switch
        {
            ComparisonType.eq => current == amount,
            ComparisonType.ne => current != amount,
            ComparisonType.lt => current < amount,
            ComparisonType.lte => current <= amount,
            ComparisonType.gt => current > amount,
            ComparisonType.gte => current >= amount,
            _ => false,
        }) == true;
    }

    /// <summary>Logs what the enemies will drop.</summary>
    public static void TestDebugHasLoots(BattleContext game, List<MissionWave> missionWaves)
    {
        var enemies = missionWaves.SelectMany(wave => wave.Enemies).ToList();
        var log = game.World.Log;
        if (!enemies.Exists(enemy => enemy.Rewards.Count > 0))
        {
            log.Info("CreateBattle NO LOOT!");
            return;
        }
        log.Info("CreateBattle has LOOT!");
        log.Info($"\tHero count: {enemies.Count(enemy => enemy.Rewards.Exists(reward => reward.Type == LootItemType.Hero))}\n"
            + $"\tGold count: {enemies.Sum(enemy => enemy.GetDropCurrencyAmount(game.Data.Settings.GoldCurrencyId))}\n"
            + $"\tCatalysts count: {enemies.Sum(enemy => enemy.GetTotalDropCatalystAmount())}\n");
    }

    /// <summary>Lets some enemies of the first three waves drop random catalysts, to try out how they are shown.</summary>
    public static void TestCreateCatalystLoots(BattleContext game, List<MissionWave> missionWaves)
    {
        foreach (var enemy in Places(missionWaves, (0, 0), (0, 2), (1, 0), (1, 1), (2, 0)))
            enemy.Rewards.Add(new(game.Data.Catalysts.Keys.ElementAt(game.World.Random.Next(game.Data.Catalysts.Count)), LootItemType.Catalyst,
                game.World.Random.Next(1, 10)));
    }

    /// <summary>Lets some enemies of the first two waves drop gold.</summary>
    public static void TestCreateGoldCurrencyLoots(BattleContext game, List<MissionWave> missionWaves)
    {
        foreach (var enemy in Places(missionWaves, (0, 1), (0, 2), (1, 1)))
            enemy.Rewards.Add(new(game.Data.Settings.GoldCurrencyId, LootItemType.Currency, game.World.Random.Next(1, 1000)));
    }

    /// <summary>Returns the enemies at these places. Waves can be shorter.</summary>
    private static IEnumerable<MissionWaveEnemy> Places(List<MissionWave> waves, params (int Wave, int Enemy)[] places) =>
        places.Select(place => waves.ElementAtOrDefault(place.Wave)?.Enemies.ElementAtOrDefault(place.Enemy)).OfType<MissionWaveEnemy>();
}
