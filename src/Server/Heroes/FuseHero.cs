using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Spends potions and other heroes to give a hero experience.</summary>
public sealed class FuseHero : Handler<FusionRequest, FusionResponse>
{
    /// <summary>The number of slots on the client's screen. Each unit of a potion takes one.</summary>
    internal const int MaxMaterials = 32;

    /// <summary>In this tutorial step, a hero that the player doesn't own may be spent, and power-ups are free.</summary>
    private const string Lesson = Config_TutorialConstants.fusion_1_upgrade;

    public override FusionResponse Answer(FusionRequest ask, Player player)
    {
        var config = player.Realm.Config;
        var hero = player.NeedHero(ask.TargetHeroId);
        var isLesson = player.Profile.TutorialStates?.Contains(Lesson) == true;
        if (ask.XpPotions.Any(potion => potion.Value < 1 || config.ExperiencePotions.GetValueOrDefault(potion.Key)?.IsFor(hero.ConfigHero.AffinityId) != true))
            throw new Refusal(ErrorReason.RequestSpecific, "not a potion for this hero");
        if (ask.MaterialHeroIds.Count + ask.XpPotions.Values.Sum(static count => (long)count) is < 1 or > MaxMaterials)
            throw new Refusal(ErrorReason.RequestSpecific, $"between 1 and {MaxMaterials} materials can be spent");
        if (ask.MaterialHeroIds.Contains(hero.HeroId) || ask.MaterialHeroIds.Distinct().Count() < ask.MaterialHeroIds.Count)
            throw new Refusal(ErrorReason.RequestSpecific, "a hero can be spent once, and not on itself");

        var materials = ask.MaterialHeroIds.ConvertAll(id => isLesson && id == config.TutorialOverrides.XpCard ? Profile.Hero.TempHero(config, id, 0, 0, 0, null) : player.NeedHero(id));
        var powerUp = PowerupStats.ForHero(hero, ask.XpPotions.SelectMany(static potion => Enumerable.Repeat(potion.Key, potion.Value)), materials, config);
        var price = ask.XpPotions.Select(static potion => new Reward(potion.Key, LootItemType.Currency, potion.Value)).ToList();
        if (!isLesson) price.Add(new(config.Settings.GoldCurrencyId, LootItemType.Currency, powerUp.GoldAmount));
        player.Charge(price);

        foreach (var material in materials) player.RemoveHero(material.HeroId);
        (hero.Level, hero.Xp) = (powerUp.Level, powerUp.Xp);
        player.Count(QuestType.HeroPowerup, hero.ConfigHeroId);
        if (isLesson) player.AdvanceTutorial(new([Lesson], [Config_TutorialConstants.fusion_end]));
        var response = new FusionResponse(hero);
        if (ask.MaterialHeroIds.Count + ask.XpPotions.Values.Sum() >= Fortunes.LeastMaterials && !isLesson) response.FortunesFavorSpin = Fortunes.Begin(player, hero, powerUp.XpGained);
        return response;
    }
}
