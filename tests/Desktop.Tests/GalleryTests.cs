using QV;
using Vantorial.Engine;

namespace Vantorial.Desktop.Tests;

[Collection("Console")]
public sealed class GalleryTests
{
    public static TheoryData<string> Scenes()
    {
        using var assets = new Assets();
        return [.. Directory.EnumerateFiles(Path.Combine(assets.Folder, "gallery"), "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)).Order()];
    }

    private static GameHost Open(string scene)
    {
        Assert.True(Options.TryParse(["--scene", scene], out var options, out _));
        var host = new GameHost(new ManualTime(), options);
        host.LoadFirstScene();
        return host;
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void Every_gallery_scene_renders_without_errors(string scene)
    {
        Assert.True(Options.TryParse(["--scene", scene, "--frames", "60"], out var options, out _));
        Assert.Equal(0, new HeadlessRun(options).Run());
    }

    [Fact]
    public void Saved_text_is_shown_when_the_scene_opens_again()
    {
        using var host = Open("Services");
        host.World.Run();
        host.World.Tap(host.World.Find("note")!);
        host.World.Type("the ninth lantern");
        host.World.Scenes[^1].Unload();
        host.World.Run();
        host.World.Load("Services");
        Assert.Equal("the ninth lantern", host.World.Find("note")!.NeedBelow<InputField>().Text);
        Assert.False(host.HasFailed);
    }

    [Fact]
    public void A_new_music_track_replaces_the_old_one()
    {
        using var host = Open("Sounds");
        var music = host.World.Find("music")!.Need<SoundSource>();
        foreach (var track in (ReadOnlySpan<string>)["Map", "Boss"])
        {
            host.World.Run();
            host.World.Tap(host.World.Scenes[^1].Root.GetAllBelow<Label>()
                .Single(label => label.Text == track && label.Object.GetAbove<Button>() is not null).Object);
            host.World.Run(60);
            Assert.True(music.IsPlaying);
            Assert.Same(host.World.Service<Assets>().Get<SoundClip>($"sounds/music/{track.ToLowerInvariant()}"), music.Clip);
        }
        Assert.Equal(1, host.World.Service<Mixer>().VoiceCount);
        Assert.False(host.HasFailed);
    }

    [Fact]
    public void A_hero_evolves_until_it_has_all_stars()
    {
        using var host = Open("Evolution");
        var world = host.World;
        int Stars() => world.Find("stars")!.Children.Count(star => star.Need<Image>().Picture == world.Service<Assets>().Get<Picture>("pictures/ui/star_full"));
        for (var stars = 2; stars < 5; stars++)
        {
            Until(() => Stars() == stars);
            Assert.False(world.Find("evolve")!.Need<DarkenButton>().Disabled);
            world.Tap(world.Find("evolve")!);
        }
        Until(() => Stars() == 5);
        Assert.True(world.Find("evolve")!.Need<DarkenButton>().Disabled);
        Assert.False(host.HasFailed);

        void Until(Func<bool> condition)
        {
            for (var frames = 0; !condition() && frames < 3000; frames++)
            {
                world.Run();
                Thread.Sleep(1);
            }
            Assert.True(condition());
        }
    }

    [Fact]
    public void Power_up_and_awakening_change_the_displayed_values_and_texts()
    {
        using var host = Open("Heroes");
        host.World.Run();
        var (attack, text) = (host.World.Find("attack/value")!.Need<Label>(), host.World.Find("skillText")!.Need<Label>());
        Assert.Equal(("1,284", "Burns every enemy for 12x attack and turns 5 gems into fire gems."), (attack.Text, text.Text));

        host.World.Tap(host.World.Find("powerUp")!);
        Assert.Equal("1,311", attack.Text);
        Assert.Contains("12.1x", text.Text);
        host.World.Tap(host.World.Find("awaken")!);
        Assert.Equal("1,442", attack.Text);

        host.World.Tap(host.World.Find("skill")!);
        Assert.Equal("As the leader: Fire heroes have 30% more attack with gems and 10% more health.", text.Text);
        Assert.False(host.HasFailed);
    }
}
