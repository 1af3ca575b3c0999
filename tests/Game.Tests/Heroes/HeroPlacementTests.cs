using System.Numerics;
using QV.Profile;

namespace QV.Tests;

public sealed class HeroPlacementTests : ScreenTest
{
    private const string Skin = "r2_fire_warden_frost";

    /// <summary>How far the bones move while the hero breathes.</summary>
    private const float Breath = 3;

    private HeroPlacement Place => Driver.Below<HeroPlacement>().First(static place => place.Object.ActiveInTree && place.Figure.Data is not null);

    [Theory]
    [InlineData("", "", 30, 40, 0)]
    [InlineData("", "Helper", -10, 10, 0)]
    [InlineData("", "Helper", 30, 40, 30)]
    [InlineData("", "Helper", -40, -30, -30)]
    public void A_hero_who_stands_alone_keeps_a_bone_within_the_limits(string gacha, string helper, double min, double max, float x)
    {
        var settings = Data.Settings;
        (settings.GachaPositionBone, settings.HelperPositionBone, settings.GachaPositionMin, settings.GachaPositionMax) = (gacha, helper, min, max);
        Open(NavigationUtil.Need($"SkinDetails/{Skin}"));
        Assert.Equal(x, Place.Rect.AnchoredPosition.X / Place.Figure.Transform.LocalScale.X, Breath);
    }

    [Fact]
    public void A_bone_for_showcases_moves_the_hero_to_its_own_position()
    {
        (Data.Settings.GachaPositionBone, Data.Settings.HelperPositionBone) = ("Gacha", "Helper");
        Open(NavigationUtil.Need($"SkinDetails/{Skin}"));
        Assert.True(Place.Figure.TryGetBone("Gacha", out var bone, out _) && bone.Y > 2 * Breath);
        Assert.InRange(Vector2.Distance(bone, Place.Rect.AnchoredPosition / Place.Figure.Transform.LocalScale.Y), 0, Breath);
    }

    [Fact]
    public void The_bone_of_an_ally_is_at_half_the_height_of_the_stage()
    {
        Data.Settings.HelperPositionBone = "Focus";
        var me = Me.BasicInfo!;
        var ally = new SocialBasicInfo(me.GamerId, me.Display, me.LastActivity, 0, 0, 0, 0, "r2_earth_warden", 0);
        Open(new BattlePreparationSceneModel("moonlit_meadow_1", ally));
        Driver.Pass(1);
        var stage = Place.Object.Parent!.Rect;
        var bone = stage.ToLocal(Place.Figure.BonePosition("Focus"));
        Assert.Equal(stage.Box.Center.Y, bone.Y, Breath);
        Assert.InRange(bone.X, stage.Box.Left, stage.Box.Center.X);
    }
}
