using QV.Tests.UI;
using Vantorial.Engine;

namespace QV.Tests.Effects;

public sealed class FadeTests : PageTest
{
    private static readonly Color Rose = new(0.8f, 0.4f, 0.4f, 0.5f);

    [Theory]
    [InlineData(true, false, 0.8f, 0.25f)]
    [InlineData(false, true, 0.4f, 0.5f)]
    [InlineData(true, true, 0.4f, 0.25f)]
    [InlineData(false, false, 0.8f, 0.5f)]
    public void A_picture_fades_by_opacity_brightness_or_both(bool alpha, bool luminance, float red, float opacity)
    {
        var image = Page.Add(new Image { Color = Rose });
        var fade = Page.Add(new FadeImage { Progress = 0.5f, Alpha = alpha, Luminance = luminance });
        Frames();
        Assert.Equal((red, opacity), (image.Color.R, image.Color.A));
        fade.Progress = 1;
        Frames();
        Assert.Equal(Rose, image.Color);
    }

    [Fact]
    public void All_fading_components_handle_the_same_message()
    {
        Page.Add<Group>();
        Page.Add<FadeCanvasGroup>();
        var text = new SceneObject("text", Page);
        text.Add<Label>();
        text.Add<FadeText>();
        var picture = new SceneObject("picture", Page);
        picture.Add(new Image { Color = Rose });
        picture.Add(new FadeMaterial { Luminance = true, Alpha = false });
        Page.SendDown("SetProgress", 1.5f);
        Frames();
        // Only materials can become brighter than they were.
        Assert.Equal((1f, 1f, 1.2f), (Page.Need<Group>().Opacity, text.Need<Label>().Color.A, MathF.Round(picture.Need<Image>().Color.R, 3)));
    }

    [Fact]
    public void A_material_without_the_colour_is_not_changed()
    {
        var image = Page.Add(new Image { Color = Rose });
        Page.Add(new FadeMaterial { ColorName = "tone" });
        Frames();
        Assert.Equal((Rose, null), (image.Color, Page.Get<FadeMaterial>()));
    }

    private sealed class Tile : Component, IBaseIntensity
    {
        public string Heard { get; private set; } = "";

        public void SetBaseIntensity(float intensity) => Heard = $"light {intensity}";
        public void SetBaseIntensityAlpha(float alpha) => Heard = $"alpha {alpha}";
        public void SetBaseIntensityAndAlpha(float intensity, float alpha) => Heard = $"both {intensity} {alpha}";
    }

    [Theory]
    [InlineData(true, true, "both 1 1")]
    [InlineData(true, false, "alpha 1")]
    [InlineData(false, true, "light 1")]
    [InlineData(false, false, "")]
    public void Components_with_their_own_colours_are_called_to_fade(bool alpha, bool luminance, string calls)
    {
        var tile = Page.Add<Tile>();
        Page.Add(new FadeMaterial { Progress = 1, Alpha = alpha, Luminance = luminance });
        Frames();
        Assert.Equal(calls, tile.Heard);
    }

    [Fact]
    public void A_flash_rises_falls_and_removes_itself()
    {
        var image = Page.Add(new Image { Color = Color.White.WithAlpha(0) });
        Page.Add(new SpikeAndFade { TimeIn = 0.125f, TimeOut = 0.25f, Max = 0.8f });
        Frames(8);
        Assert.Equal(0.8f, image.Color.A, 0.001f);
        Frames(16);
        Assert.Equal((0f, null), (image.Color.A, Page.Get<SpikeAndFade>()));
    }

    [Fact]
    public void A_pulse_of_any_duration_fades_in_and_out_once()
    {
        var pulsing = Page.Add(new Image()).Object.Add<PulsingImage>();
        pulsing.StartPulse(2);
        var alphas = new List<float>();
        for (var i = 0; i < 128; i++)
        {
            Frames();
            alphas.Add(pulsing.Image.Color.A);
        }
        Assert.All(alphas, alpha => Assert.InRange(alpha, -0.001f, 1));
        Assert.Equal(63, alphas.IndexOf(alphas.Max()), 2f);
        pulsing.StartPulse(0);
        Frames();
        Assert.NotEqual(alphas[^1], pulsing.Image.Color.A);
        Page.Active = false;
        pulsing.StartPulse(1);
        Page.Active = true;
        var hidden = pulsing.Image.Color;
        Frames(5);
        Assert.NotEqual(hidden, pulsing.Image.Color);
        pulsing.StopPulse();
        var last = pulsing.Image.Color;
        Frames(5);
        Assert.Equal(last, pulsing.Image.Color);
    }

    [Fact]
    public void Texts_are_shown_in_turn_and_inactive_ones_are_skipped()
    {
        foreach (var name in "ABC") new SceneObject($"{name}", Page).Add<Label>();
        var (a, b, c) = (Page.Find("A")!, Page.Find("B")!, Page.Find("C")!);
        Page.Add(new FadeBetweenChildren { HoldSeconds = 0.5f, FadeSeconds = 0.25f });
        Frames();
        Assert.Equal((1f, 0f, 0f), Shown());
        a.Active = false;
        Frames(52);
        Assert.Equal((0f, 1f), (Shown().B, Shown().C));
        Frames(50);
        Assert.Equal((1f, 0f), (Shown().B, Shown().C));
        c.Destroy();
        Frames(200);
        Assert.Equal(1f, Shown().B);
        Assert.Empty(Lines);

        (float A, float B, float C) Shown() => (a.Get<Label>()?.Color.A ?? 0, b.Need<Label>().Color.A, c.Get<Label>()?.Color.A ?? 0);
    }

    [Fact]
    public void Texts_that_are_set_up_while_hidden_take_turns_when_they_are_shown()
    {
        var (a, b) = (new SceneObject("A", Page).Add<Label>(), new SceneObject("B", Page).Add<Label>());
        var texts = Page.Add(new FadeBetweenChildren { HoldSeconds = 0.5f, FadeSeconds = 0.25f });
        Page.Active = false;
        texts.Activate();
        Page.Active = true;
        Frames(52);
        Assert.Equal((0f, 1f), (a.Color.A, b.Color.A));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.25f)]
    public void An_image_fades_out_before_another(float duration)
    {
        var (front, back) = (Page.Add<Image>(), new SceneObject("back", Page).Add<Image>());
        var fade = Page.Add<ImageCrossFade>();
        var fading = fade.StartRoutine(fade.CrossFadeImages(back, front, duration));
        Assert.Equal(duration == 0, fading.Ended);
        Frames(18);
        Assert.Equal((true, 0f, 1f), (fading.Ended, front.Color.A, back.Color.A));
    }
}
