using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests of movements that effects start by name.</summary>
public sealed class EffectMovementTests : TestWorld
{
    private SceneObject Make(string name, SceneObject? parent = null) => new(name, parent ?? World.PersistentScene.Root, layout: false);

    [Fact]
    public void A_new_movement_stops_the_previous_one_in_place()
    {
        var effects = Make("effect").Add(new BattleMonsterPlayerEffects { MoveUpLocalEndPos = new(0, 10, 0) });
        effects.MoveUp(1, 0);
        Frames(33);
        var height = effects.Transform.LocalPosition.Y;
        Assert.InRange(height, 4, 6);
        effects.MoveDown(1, 0);
        Frames(32);
        Assert.InRange(effects.Transform.LocalPosition.Y, height * 0.4f, height * 0.6f);
        Frames(40);
        Assert.Equal(0, effects.Transform.LocalPosition.Y);
    }

    [Fact]
    public void A_full_charge_flashes_until_the_next_one()
    {
        var root = Make("effect");
        var effects = root.Add(new BattleMonsterPlayerEffects());
        (effects.ChargeUpFill, effects.FlashFrame) = (Make("fill"), Make("flash"));
        var (fill, flash) = (effects.ChargeUpFill.Add(new ChargeBGFrame { EmptyLocalSize = default }), effects.FlashFrame.Add(new Image { Visible = false }));
        effects.AnimateChargeUp(4, 4, 0.5f, 0, 0.5f);
        Frames(34);
        Assert.Equal((1, Vector3.One), (fill.Progress, fill.Transform.LocalScale));
        Frames(200);
        Assert.True(flash.Visible);
        effects.AnimateChargeUp(1, 4, 0.5f, 0, 0.5f);
        Frames(40);
        Assert.Equal((0.25f, false), (fill.Progress, flash.Visible));

        var copy = root.Copy().Need<BattleMonsterPlayerEffects>();
        Assert.Equal((root, copy.Object), (fill.Object.Parent, copy.ChargeUpFill!.Parent));
        copy.Object.Send("AnimateChargeUp", "1");
        Frames(60);
        Assert.Equal((0.25f, 1, true), (fill.Progress, copy.ChargeUpFill.Need<ChargeBGFrame>().Progress, copy.FlashFrame!.Need<Image>().Visible));
    }

    [Theory]
    [InlineData("MoveUp", "0.1", 10, 1)]
    [InlineData("AnimatePulse", "0.4", 0, 2)]
    public void Files_can_start_a_movement_with_its_duration(string operation, string duration, float height, float size)
    {
        var effects = Make("effect").Add(new BattleMonsterPlayerEffects { MoveUpLocalEndPos = new(0, 10, 0), PulseEndLocalSize = new(2) });
        Assert.True(effects.Object.Send(operation, duration));
        Frames(12);
        Assert.Equal(height, effects.Transform.LocalPosition.Y);
        Assert.Equal(size, effects.Transform.LocalScale.X, 0.2f);
    }

    [Fact]
    public void A_projectile_flies_in_an_arc_and_is_removed_after_its_trail()
    {
        var camera = Make("camera").Add<Camera>();
        camera.Orthographic = true;
        var attack = Make("shot").Add<PlayerAttack>();
        attack.StartRoutine(attack.FireProjectile(Make("hero"), camera, new(0, 100, 0), camera, 1, reverse: false, 1));
        Frames(32);
        // Half of the way, at a quarter of the target's height above it.
        Assert.InRange(attack.Transform.Position.Y, 72, 78);
        Frames(34);
        Assert.Equal(100, attack.Transform.Position.Y);
        Frames(40);
        Assert.False(attack.IsAlive());
    }
}
