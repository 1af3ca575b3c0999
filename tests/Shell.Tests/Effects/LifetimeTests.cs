using System.Collections;
using Vantorial.Engine;

namespace QV.Tests.Effects;

public sealed class LifetimeTests : TestWorld
{
    private readonly SceneObject _home;

    public LifetimeTests() => _home = new("home", layout: false);

    private (ObjectPool Pool, T Effect) Pooled<T>(Action<SceneObject> build) where T : Component
    {
        var template = new SceneObject("effect", _home) { Active = false };
        build(template);
        var pool = new ObjectPool(template, 0, _home);
        return (pool, pool.SpawnObject().Need<T>());
    }

    [Fact]
    public void A_timed_effect_returns_to_its_pool_each_time_it_is_used()
    {
        var (pool, effect) = Pooled<TimedDestroy>(template => template.Add(new TimedDestroy { Seconds = 0.5f }));
        effect.Seconds = 1;
        effect.StopRoutines();
        effect.Object.Active = false;
        effect.Object.Active = true;
        Frames(63);
        Assert.False(effect.IsPooled);
        Frames(2);
        Assert.True(effect.IsPooled);
        // A change only lasts until the object returns to its pool.
        for (var life = 0; life < 2; life++)
        {
            Assert.Equal(effect.Object, pool.SpawnObject());
            Frames(34);
            Assert.True(effect.IsPooled);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_object_is_shown_after_a_delay_or_for_a_duration(bool invert)
    {
        var shown = new SceneObject("shown", _home);
        _home.Add(new TimedEnable { Target = shown, Seconds = 0.5f, Invert = invert });
        Assert.Equal(invert, shown.Active);
        Frames(34);
        Assert.Equal(!invert, shown.Active);
    }

    [Fact]
    public void Killing_a_part_ends_its_effect_in_the_next_frame_and_it_can_be_reused()
    {
        var (pool, effect) = Pooled<KillToDestroy>(template =>
        {
            template.Add<KillToDestroy>();
            new SceneObject("part", template).Add<KillUp>();
        });
        effect.Object.Find("part")!.Send("Kill");
        Assert.False(effect.IsPooled);
        Frames();
        Assert.True(effect.IsPooled);
        pool.SpawnObject();
        Frames(3);
        Assert.False(effect.IsPooled);
    }

    [Fact]
    public void A_timed_kill_runs_once_and_warns_without_a_receiver()
    {
        _home.Add(new TimedKill { Seconds = 0.25f });
        Frames(20);
        Assert.Equal("Error: \"home\" has no component with the method Kill", Assert.Single(Lines));
        _home.Active = false;
        _home.Active = true;
        Frames(20);
        Assert.Single(Lines);
    }

    [Fact]
    public void The_timeout_of_an_effect_starts_when_it_is_enabled()
    {
        var timeout = _home.Add(new Timeout { Duration = 0.5f });
        Frames(16);
        var waiting = timeout.StartRoutine(timeout.WaitForTimeout());
        Frames(15);
        Assert.False(waiting.Ended);
        Frames(2);
        Assert.True(waiting.Ended);
        Assert.True(timeout.StartRoutine(timeout.WaitForTimeout()).Ended);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_object_stays_until_its_last_routine_has_ended(bool destroys)
    {
        var runner = new SceneObject("runner").Add<Timeout>();
        foreach (var frames in new[] { 2, 5 }) _home.FireAndForget(runner.StartRoutine(Steps(frames)), destroys);
        Frames(4);
        Assert.Equal(1, _home.Get<FireAndForget>()!.Waiting);
        Frames(4);
        Assert.Equal((!destroys, null), (_home.IsAlive(), _home.Get<FireAndForget>()));
        if (destroys) return;
        _home.FireAndForget();
        Assert.False(_home.IsAlive());

        static IEnumerator Steps(int frames)
        {
            while (frames-- > 0) yield return null;
        }
    }

    // --- Particles

    private static void AddSparks(SceneObject to, bool emits = true) =>
        to.Add(new ParticleSystem { Rate = 0, Burst = 5, Duration = 0.2f, Lifetime = 0.25f, Emits = emits });

    [Fact]
    public void An_effect_returns_after_its_last_particle_and_emits_again_when_reused()
    {
        var (pool, effect) = Pooled<DestroyAfterParticles>(template =>
        {
            template.Add<DestroyAfterParticles>();
            AddSparks(template);
            AddSparks(new SceneObject("quiet", template), emits: false);
        });
        for (var life = 0; life < 2; life++)
        {
            Frames(14);
            Assert.Equal((5, false), (effect.Object.Need<ParticleSystem>().LiveCount, effect.IsPooled));
            effect.Kill();
            Frames(8);
            Assert.True(effect.IsPooled);
            Assert.Equal([true, false], effect.Object.GetAllBelow<ParticleSystem>(inactiveToo: true).Select(system => system.Emits));
            pool.SpawnObject();
        }
    }

    [Fact]
    public void An_effect_that_never_had_particles_runs_until_it_is_stopped()
    {
        var (_, effect) = Pooled<DestroyAfterParticles>(template => template.Add<DestroyAfterParticles>());
        Frames(50);
        effect.Kill();
        Frames(2);
        Assert.False(effect.IsPooled);
        Frames();
        Assert.True(effect.IsPooled);
    }

    private sealed class Lantern : Component, IEndlessEffect;

    [Fact]
    public void An_endless_effect_runs_until_it_is_stopped()
    {
        var (_, effect) = Pooled<DestroyAfterParticles>(template =>
        {
            template.Add<DestroyAfterParticles>();
            template.Add<Lantern>();
            AddSparks(template);
        });
        Frames(200);
        Assert.False(effect.IsPooled);
        effect.KillEmissionAndParticles();
        Frames(4);
        Assert.True(effect.IsPooled);
    }

    [Fact]
    public void An_effect_can_disable_itself_instead_of_being_destroyed()
    {
        AddSparks(_home);
        _home.Add<DisableAfterParticles>();
        Frames(30);
        Assert.False(_home.Active);
    }

    [Fact]
    public void Clips_can_override_the_number_of_particles()
    {
        AddSparks(_home, emits: false);
        var sparks = _home.Need<ParticleSystem>();
        var emitter = _home.Add(new ParticleEmit { SystemA = sparks, A = 7 });
        emitter.EmitA(2.9f);
        Assert.Equal(2, sparks.LiveCount);
        emitter.EmitA();
        Assert.Equal(9, sparks.LiveCount);
    }

    [Fact]
    public void Parts_of_an_effect_take_its_hue_and_keep_their_lightness()
    {
        AddSparks(_home);
        _home.Add<ParticleSetColor>();
        var part = new SceneObject("part", _home);
        AddSparks(part);
        part.Need<ParticleSystem>().StartColor = new(0.5f, 0, 0, 0.8f);
        part.Add<ChildParticleColor>();
        _home.SendDown("SetColor", new Color(0, 0, 1));
        Assert.Equal(new Color(0, 0, 1), _home.Need<ParticleSystem>().StartColor);
        Assert.Equal(new Color(0, 0, 0.5f, 0.8f), part.Need<ParticleSystem>().StartColor);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_detached_object_keeps_its_position_and_is_destroyed_later(bool isHiddenMeanwhile)
    {
        var hand = new SceneObject("hand", _home, layout: false) { Transform = { LocalPosition = new(5, 0, 0) } };
        var flash = new SceneObject("flash", hand, layout: false);
        flash.Add(new DetachAndDestroy { ReparentUpwards = 2, DestroySeconds = 0.25f });
        Frames();
        Assert.Equal((_home, 5f), (flash.Parent, flash.Transform.Position.X));
        _home.Active = !isHiddenMeanwhile;
        Frames(5);
        _home.Active = true;
        Frames(15);
        Assert.False(flash.IsAlive());
    }
}
