using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>
/// Fills the label beside it with the values of a raid boss: "{hpCurrent:N0} of {hpMax:N0}". Unlike the symbol "rb.level", "{level}" counts from 0.
/// </summary>
public sealed class RaidBossInstanceText : TemplateAssetElement<RaidBoss>, IStaticLocalizer
{
    private static readonly LocalizedString
        RALLIED_BY_FORMAT = LocalizedString.Create("RALLIED_BY_FORMAT", "Rallied by: {0}"),
        FOUND_BY_FORMAT = LocalizedString.Create("FOUND_BY_FORMAT", "Found by: {0}"),
        VIEW_RESULTS = LocalizedString.CreateString("VIEW RESULTS"),
        CONTINUE_RESULTS = LocalizedString.CreateString("CONTINUE");

    private CardText? _text;

    public override void Setup(RaidBoss? model, AssetLoader? loader, ITemplateSource view)
    {
        var label = Object.Need<Label>();
        _text ??= new(label, "display", "atk", "def", "hpCurrent", "hpMax", "level", "battleCost", "powerBattleCost", "powerBattleMult", "bestAtk",
            "numAttackers", "maxAttackers", "socialInfo", "viewResultsButton");
        if (model?.ConfigRaidBoss is not { } config) label.Text = "";
        else
            _text.Show($"{config.Display}", model.Attack, model.Defense, model.CurrentHealthAsDouble, model.MaxHealth, Util.Format("{0:N0}", model.Level),
                model.ComputeBattleEnergyCost(isPowerAttack: false), model.ComputeBattleEnergyCost(isPowerAttack: true),
                config.DerivedPowerAttackDamageMultiplier, model.BestDamageAsDoubleByMe, model.Participants, config.MaxParticipants, SocialInfoOf(model),
                $"{(model.Interstitial ? CONTINUE_RESULTS : VIEW_RESULTS)}");
    }

    /// <summary>Returns who struck the boss first, or else who has called the player.</summary>
    private static string SocialInfoOf(RaidBoss boss) => boss.FirstStrikeGamer is { } finder ? FOUND_BY_FORMAT.Format(finder.Display)
        : boss.SharedByGamer is { } caller ? RALLIED_BY_FORMAT.Format(caller.Display) : "";
}
