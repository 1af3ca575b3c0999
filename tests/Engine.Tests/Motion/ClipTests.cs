/*
 * Checks how clips write to the members of components, alone, through a ClipPlayer and blended by
 * weight. Most of the tests build a Lamp with an arm as child, play or sample a clip on it and
 * read the lamp's members afterwards. Lamp.Heard records the method calls of a clip, and the
 * complaints of MotionWorld show targets that could not be found.
 */
using System.Collections;

namespace Vantorial.Engine.Tests.Motion;

public class ClipTests : IDisposable
{
    private readonly MotionWorld _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>A component with members of all types, which records calls.</summary>
    public sealed class Lamp : Component
    {
        [Set] public float Glow { get; set; } = 1;
        [Set] public Color Tint { get; set; } = Color.White;
        [Set] public string Caption { get; set; } = "";
        public bool Lit;
        public List<float> Heard { get; } = [];
        public void Flash(float strength) => Heard.Add(strength);
    }

    /// <summary>
    /// Builds a new clip at each access. Its last keys lie at 1, which makes one loop 1 second
    /// long, and the path with "arm/" needs a child of that name.
    /// </summary>
    private static AnimationClip Blink => new AnimationClip("blink") { Loops = true }
        .Move("Lamp.glow", Curve.Parse("0 0 linear, 1 10"))
        .Move("Lamp.tint.a", Curve.Parse("0 1 linear, 1 0"))
        .Move("Lamp.lit", Curve.Parse("0 0 step, 0.5 1"))
        .Switch("Lamp.caption", (0, "off"), (0.5f, "on"))
        .Move("arm/Transform.rotation.z", Curve.Parse("0 0 linear, 1 90"))
        .Call(0, "Flash", 1f)
        .Call(0.75f, "Flash", 2f);

    private Lamp MakeLamp()
    {
        var lamp = _game.Object("lamp");
        _game.Object("arm", lamp);
        return lamp.Add<Lamp>();
    }

    [Fact]
    public void A_clip_animates_all_field_types_and_calls_methods_in_each_loop()
    {
        var lamp = MakeLamp();
        lamp.Object.Add(new ClipPlayer { Clip = Blink });
        _game.Run(0.6);
        Assert.Equal(6, lamp.Glow, 0.01f);
        // Only the alpha channel is animated, so red must keep its 1 while alpha falls to 1 - 0.6
        // = 0.4.
        Assert.Equal((1, 0.4f), (lamp.Tint.R, MathF.Round(lamp.Tint.A, 2)));
        Assert.Equal((true, "on"), (lamp.Lit, lamp.Caption));
        Assert.Equal(54, lamp.Object.Find("arm")!.Transform.Turn, 0.1f);
        Assert.Equal([1], lamp.Heard);
        _game.Run(0.6);
        Assert.Equal((false, "off"), (lamp.Lit, lamp.Caption));
        // At 1.2 seconds the clip is 0.2 into its second loop: the call at 0 came twice and the
        // one at 0.75 once.
        Assert.Equal([1, 2, 1], lamp.Heard);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void A_clip_can_be_sampled_with_a_weight()
    {
        var lamp = MakeLamp();
        lamp.Glow = 2;
        var player = lamp.Object.Add(new ClipPlayer { Clips = { Blink }, PlaysAtOnce = false });
        var state = player["blink"]!;
        (state.Enabled, state.Time, state.Weight) = (true, 3.8f, 0.5f);
        player.Sample();
        // The second call must not build on the result of the first. Time 3.8 wraps to 0.8, where
        // the clip gives 8, and half the way from the lamp's own 2 is 5; blending again from 5
        // would give 6.5.
        player.Sample();
        state.Enabled = false;
        _game.Run(0.5);
        Assert.Equal(5, lamp.Glow, 0.001f);
        Assert.Equal(0.8f, state.Time, 0.001f);
        // Sampling sets values but calls no methods, although the clip has a call at 0.75.
        Assert.Empty(lamp.Heard);
        Assert.Null(player["walk"]);
    }

    [Fact]
    public void Two_weighted_clips_are_blended()
    {
        var lamp = MakeLamp();
        var player = lamp.Object.Add(new ClipPlayer
        {
            Clips = { new AnimationClip("dim").Move("Lamp.glow", Curve.Constant(0)), new AnimationClip("bright").Move("Lamp.glow", Curve.Constant(8)) },
        });
        foreach (var name in (string[])["dim", "bright"]) player[name]!.Enabled = true;
        player["bright"]!.Weight = 0.25f;
        player.Sample();
        player.Sample();
        // The 8 of bright at a weight of 0.25 adds 2 to the 0 of dim, and a repeated sample leaves
        // that unchanged.
        Assert.Equal(2, lamp.Glow);
    }

    [Fact]
    public void A_routine_can_wait_for_a_clip_and_its_last_values_stay()
    {
        var lamp = MakeLamp();
        var player = lamp.Object.Add(new ClipPlayer { Clips = { new AnimationClip("glow").Move("Lamp.glow", Curve.Parse("0 0, 0.5 7")) } });
        var ended = 0d;
        player.StartRoutine(Story());
        _game.Run(1);
        Assert.Equal(7, lamp.Glow);
        // The wait ends with the clip at 0.5 seconds; the range leaves room for the frame in which
        // the routine goes on.
        Assert.InRange(ended, 0.5, 0.55);
        // After its end the clip leaves 7 in place but no longer writes it, so other code can
        // change the value.
        lamp.Glow = 3;
        _game.Run(0.1);
        Assert.Equal(3, lamp.Glow);

        IEnumerator Story()
        {
            yield return player.Play("glow");
            ended = _game.World.Clock.Time;
        }
    }

    [Fact]
    public void Missing_targets_of_a_clip_are_logged_once()
    {
        _game.Object("table")
            .Add(new ClipPlayer { Clip = new AnimationClip("dance").Move("leg/Transform.turn", Curve.Constant(1)).Move("Lamp.glow", Curve.Constant(1)) });
        _game.Run(0.2);
        // The table has neither a leg nor a Lamp, which makes one complaint for each of the two
        // targets, however many frames ran.
        Assert.Equal(2, _game.Complaints.Count);
        Assert.All(_game.Complaints, complaint => Assert.Contains("dance", complaint));
    }

    [Fact]
    public void A_clip_can_be_sampled_without_a_player()
    {
        var lamp = MakeLamp();
        Blink.Sample(lamp.Object, 0.25f);
        Assert.Equal(2.5f, lamp.Glow, 0.001f);
        Assert.Equal(1, Blink.Length);
    }

    [Fact]
    public void Playing_clips_allocate_nothing()
    {
        var lamp = MakeLamp();
        // The three moves cover a vector, a rotation and a bool, so that converting a value to its
        // member's type is measured too.
        lamp.Object.Add(new ClipPlayer
        {
            Clip = new AnimationClip("sway") { Loops = true }
                .Move("Transform.position", Curve.Parse("0 0, 2 1")).Move("Transform.rotation.z", Curve.Parse("0 0, 2 9"))
                .Move("Lamp.lit", Curve.Parse("0 1, 2 0")),
        });
        Assert.Equal(0, _game.Allocated());
    }
}
