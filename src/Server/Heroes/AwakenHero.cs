using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Raises the awakening of a hero by one level, for money and a second hero of the same kind.</summary>
public sealed class AwakenHero : Handler<AwakenRequest, AwakenResponse>
{
    public override AwakenResponse Handle(AwakenRequest request, Player player)
    {
        var hero = player.RequireHero(request.HeroId);
        if (hero.NextAwakeningCurve is not { } next) throw new Refusal("the hero is fully awake");
        if (!hero.CompatibleAwakenHeroIds(player.Heroes).Contains(request.MaterialHeroId)) throw new Refusal("that hero can't be spent on this one");
        player.Charge(next.CurrencyId, next.CurrencyCost);
        player.RemoveHero(request.MaterialHeroId);
        hero.AwakeningLevel++;
        player.Count(QuestType.HeroAwaken, hero.ConfigHeroId);
        return new();
    }
}
