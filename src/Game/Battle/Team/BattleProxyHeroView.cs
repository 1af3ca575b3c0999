namespace QV;

/// <summary>Shows the effects of skills that belong to the mission, not to a hero. It has no card.</summary>
public sealed class BattleProxyHeroView : BattleTeamHeroView
{
    public override void ConstructView(BattleView? battleView)
    {
        BattleView = battleView;
        CleanUp();
        CreateSkillFX();
    }

    protected override void OnCreated() { }
}
