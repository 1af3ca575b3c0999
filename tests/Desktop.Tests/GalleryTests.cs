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

    private static Stage Open(string scene)
    {
        Assert.True(Options.TryParse(["--scene", scene], out var options, out _));
        return new(new ManualTime(), options);
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void Every_scene_can_be_photographed(string scene)
    {
        Assert.True(Options.TryParse(["--scene", scene, "--frames", "60"], out var options, out _));
        Assert.Equal(0, new Rehearsal(options).Run());
    }

    [Fact]
    public void What_was_written_is_there_when_its_page_opens_again()
    {
        using var stage = Open("Services");
        stage.World.Run();
        stage.World.Tap(stage.World.Find("note")!);
        stage.World.Type("the ninth lantern");
        stage.World.Scenes[^1].Unload();
        stage.World.Run();
        stage.World.Load("Services");
        Assert.Equal("the ninth lantern", stage.World.Find("note")!.GetBelow<InputField>()!.Text);
        Assert.False(stage.HasFailed);
    }

    [Fact]
    public void A_new_track_takes_the_place_of_the_old_one()
    {
        using var stage = Open("Sounds");
        var music = stage.World.Find("music")!.Need<SoundSource>();
        foreach (var track in (ReadOnlySpan<string>)["Map", "Boss"])
        {
            stage.World.Run();
            stage.World.Tap(stage.World.Scenes[^1].Root.GetAllBelow<Label>().Single(label => label.Text == track && label.Object.GetAbove<Button>() is not null).Object);
            stage.World.Run(60);
            Assert.True(music.IsPlaying);
            Assert.Same(stage.World.Service<Assets>().Get<SoundClip>($"sounds/music/{track.ToLowerInvariant()}"), music.Clip);
        }
        Assert.Equal(1, stage.World.Service<Mixer>().VoiceCount);
        Assert.False(stage.HasFailed);
    }

    [Fact]
    public void A_hero_takes_one_form_after_the_other_until_all_stars_are_there()
    {
        using var stage = Open("Evolution");
        var world = stage.World;
        int Stars() => world.Find("stars")!.Children.Count(star => star.Need<Image>().Picture == world.Service<Assets>().Get<Picture>("pictures/ui/star_full"));
        for (var stars = 2; stars < 5; stars++)
        {
            Until(() => Stars() == stars && world.Find("now") is not null);
            Assert.False(world.Find("evolve")!.Need<DarkenButton>().Disabled);
            world.Tap(world.Find("evolve")!);
        }
        Until(() => Stars() == 5);
        Assert.True(world.Find("evolve")!.Need<DarkenButton>().Disabled);
        Assert.False(stage.HasFailed);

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
    public void A_hero_who_is_powered_up_and_awakened_says_so_in_numbers_and_words()
    {
        using var stage = Open("Heroes");
        stage.World.Run();
        var (attack, text) = (stage.World.Find("attack/value")!.Need<Label>(), stage.World.Find("skillText")!.Need<Label>());
        Assert.Equal(("1,284", "Burns every enemy for 12x attack and turns 5 gems into fire gems."), (attack.Text, text.Text));

        stage.World.Tap(stage.World.Find("powerUp")!);
        Assert.Equal("1,311", attack.Text);
        Assert.Contains("12.1x", text.Text);
        stage.World.Tap(stage.World.Find("awaken")!);
        Assert.Equal("1,442", attack.Text);

        stage.World.Tap(stage.World.Find("skill")!);
        Assert.Equal("Fire heroes have 30% more attack and 10% more health.", text.Text);
        Assert.False(stage.HasFailed);
    }
}
