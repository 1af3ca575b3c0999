using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests of the cards for relic and scroll skills. They slide in from the left, two at most.</summary>
public sealed class GearCardTests : SkillBattle
{
    private LayoutRect _anchor = null!;

    private List<LayoutRect> Cards => [.. _anchor.Object.GetAllBelow<GearSkillCard>().Select(card => card.Rect)];

    private void Announce(string id)
    {
        var skill = Give(Ann, id);
        skill.Scroll = new Scroll { IconAssetId = "none" };
        skill.TryTrigger(new(SkillTriggerType.NewGame, Data.SharedExpressionContext));
        Run(Controller.ResolveSkills([skill], true));
    }

    private void Open()
    {
        HeroSkill("scroll", SkillTriggerType.NewGame, new SkillEffect(SkillEffectType.Announce));
        Begin();
        _anchor = new SceneObject("page", World.PersistentScene.Root, layout: true).Rect;
        _anchor.Object.Add(new SkillScreen { Battle = Controller, RelicAnchor = _anchor });
    }

    [Fact]
    public void Cards_appear_from_the_first_turn_on_and_leave_after_their_display_time()
    {
        Open();
        Announce("scroll");
        Frames(30);
        Assert.Empty(Cards);

        Controller.StateMachine.Send("turn");
        Frames(2);
        Assert.True(Assert.Single(Cards).AnchoredPosition.X < 0);
        Frames(20);
        Assert.Equal(0, Assert.Single(Cards).AnchoredPosition.X);
        Frames(80);
        Assert.Empty(Cards);
    }

    [Fact]
    public void A_new_card_moves_the_one_before_it_down()
    {
        Open();
        Controller.StateMachine.Send("turn");
        for (var i = 0; i < 3; i++) Announce("scroll");
        var most = 0;
        for (var i = 0; i < 200 && (i == 0 || Cards.Count > 0); i++)
        {
            Frames();
            most = Math.Max(most, Cards.Count(static card => card.AnchoredPosition.X == 0));
        }
        Assert.Equal(2, most);
        Assert.Empty(Cards);
    }
}
