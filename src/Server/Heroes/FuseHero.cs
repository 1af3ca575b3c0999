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

    public override FusionResponse Handle(FusionRequest request, Player player)
    {
        var config = player.Game.Config;
        var hero = player.RequireHero(request.TargetHeroId);
        if (!FortunesFavor.CanGrow(hero)) throw new Refusal("the hero has the highest level");
        var isLesson = player.Profile.TutorialStates?.Contains(Lesson) == true;
        if (request.XpPotions.Any(potion =>
            potion.Value < 1 || config.ExperiencePotions.GetValueOrDefault(potion.Key)?.IsFor(hero.ConfigHero.AffinityId) != true))
            throw new Refusal("not a potion for this hero");
        var materialCount = request.MaterialHeroIds.Count + request.XpPotions.Values.Sum(static count => (long)count);
        if (materialCount is < 1 or > MaxMaterials)
            throw new Refusal($"between 1 and {MaxMaterials} materials can be spent");
        if (request.MaterialHeroIds.Contains(hero.HeroId) || request.MaterialHeroIds.Distinct().Count() < request.MaterialHeroIds.Count)
            throw new Refusal("a hero can be spent once, and not on itself");

        var materials = request.MaterialHeroIds.ConvertAll(id =>
            isLesson && id == config.TutorialOverrides.XpCard ? Profile.Hero.TempHero(config, id, 0, 0, 0, null) : player.RequireHero(id));
        var powerUp = PowerupStats.ForHero(hero, request.XpPotions.SelectMany(static potion => Enumerable.Repeat(potion.Key, potion.Value)), materials, config);
        var price = request.XpPotions.Select(static potion => new Reward(potion.Key, LootItemType.Currency, potion.Value)).ToList();
        if (!isLesson) price.Add(new(config.Settings.GoldCurrencyId, LootItemType.Currency, powerUp.GoldAmount));
        player.Charge(price);

        foreach (var material in materials) player.RemoveHero(material.HeroId);
        (hero.Level, hero.Xp) = (powerUp.Level, powerUp.Xp);
        player.Count(QuestType.HeroPowerup, hero.ConfigHeroId);
        if (isLesson) player.AdvanceTutorial(new([Lesson], [Config_TutorialConstants.fusion_end]));
        var response = new FusionResponse(hero);
        if (materialCount >= FortunesFavor.MinMaterials && !isLesson && FortunesFavor.CanGrow(hero))
            response.FortunesFavorSpin = FortunesFavor.Begin(player, hero, powerUp.XpGained);
        return response;
    }
}
