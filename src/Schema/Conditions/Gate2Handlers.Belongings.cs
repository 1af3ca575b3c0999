using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Conditions on the player's possessions. One matching id is enough. Amounts are the last ones received from the server.</summary>
public static partial class Gate2Handlers
{
    private static readonly Func<long, long> Itself = static amount => amount;
    private static readonly Func<Profile.Currency, long> Balance = static currency => currency.Amount;

    private static bool HandleGate(CatalystGate gate, in GateContext ctx) =>
        IsWithin(gate.Id, ctx.Player.Catalysts, Itself, gate.IsSetMin ? gate.Min : null, gate.IsSetMax ? gate.Max : null);

    private static bool HandleGate(GiftGate gate, in GateContext ctx) =>
        IsWithin(gate.Id, ctx.Player.Gifts, Itself, gate.IsSetMin ? gate.Min : null, gate.IsSetMax ? gate.Max : null);

    private static bool HandleGate(ScrollGate gate, in GateContext ctx) =>
        IsWithin(gate.Id, ctx.Player.Scrolls, Itself, gate.IsSetMin ? gate.Min : null, gate.IsSetMax ? gate.Max : null);

    private static bool HandleGate(CurrencyGate gate, in GateContext ctx) =>
        IsWithin(gate.Id, ctx.Player.Currencies, Balance, gate.IsSetMin ? gate.Min : null, gate.IsSetMax ? gate.Max : null);

    private static bool HandleGate(GlobalCurrencyGate gate, in GateContext ctx) =>
        IsWithin(gate.Id, ctx.Player.GlobalCurrencies, Balance, gate.IsSetMin ? gate.Min : null, gate.IsSetMax ? gate.Max : null);

    private static bool HandleGate(GuildCurrencyGate gate, in GateContext ctx) =>
        ctx.Player.InGuild && IsWithin(gate.Id, ctx.Player.GuildInfo!.Currencies, Balance, gate.IsSetMin ? gate.Min : null, gate.IsSetMax ? gate.Max : null);

    /// <summary>Hero levels in conditions count from 1, as displayed.</summary>
    private static bool HandleGate(HeroGate gate, in GateContext ctx)
    {
        foreach (var id in gate.Id)
        {
            var copies = 0;
            foreach (var hero in ctx.Player.HeroesIter)
                if (hero.ConfigHeroId == id
                    && IsWithin(hero.Xp, gate.IsSetMinXP ? gate.MinXP : null, gate.IsSetMaxXP ? gate.MaxXP : null)
                    && IsWithin(hero.Level + 1, gate.IsSetMinLevel ? gate.MinLevel : null, gate.IsSetMaxLevel ? gate.MaxLevel : null)
                    && IsWithin(hero.AwakeningLevel, gate.IsSetMinAwakeningLevel ? gate.MinAwakeningLevel : null,
                        gate.IsSetMaxAwakeningLevel ? gate.MaxAwakeningLevel : null))
                    copies++;
            if (IsWithin(copies, gate.MinCopies, gate.IsSetMaxCopies ? gate.MaxCopies : null)) return true;
        }
        return false;
    }

    /// <summary>Relic levels in conditions count from 0, as stored.</summary>
    private static bool HandleGate(RelicGate gate, in GateContext ctx)
    {
        foreach (var id in gate.Id)
        {
            var copies = 0;
            foreach (var relic in ctx.Player.AllRelicsIter)
                if (relic.ConfigRelicId == id
                    && IsWithin(relic.Xp, gate.IsSetMinXP ? gate.MinXP : null, gate.IsSetMaxXP ? gate.MaxXP : null)
                    && IsWithin(relic.Level, gate.IsSetMinLevel ? gate.MinLevel : null, gate.IsSetMaxLevel ? gate.MaxLevel : null))
                    copies++;
            if (IsWithin(copies, gate.MinCopies, gate.IsSetMaxCopies ? gate.MaxCopies : null)) return true;
        }
        return false;
    }

    private static bool HandleGate(OwnedHeroGate gate, in GateContext ctx)
    {
        foreach (var id in gate.Id)
            if (ctx.Player.HeroHistories?.GetValueOrDefault(id) == HeroHistory.Owned) return true;
        return false;
    }

    private static bool HandleGate(SkinGate gate, in GateContext ctx)
    {
        foreach (var id in gate.Id)
            if (ctx.Live.Skins?.ContainsKey(id) ?? false) return true;
        return false;
    }

    private static bool IsWithin<T>(List<string> ids, OrderedMap<string, T>? owned, Func<T, long> amount, long? min, long? max)
    {
        foreach (var id in ids)
            if (IsWithin(owned is not null && owned.TryGetValue(id, out var item) ? amount(item) : 0, min, max)) return true;
        return false;
    }

    private static bool IsWithin(long amount, long? min, long? max) => !(amount < min) && !(amount > max);
}
