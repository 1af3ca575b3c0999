using Vantorial.Engine;

namespace QV.Tests;

public sealed class TeamHealthBarTests : TestWorld
{
    private readonly Image _lost, _left;
    private readonly Label _text;
    private readonly TeamHealthBar _bar;

    public TeamHealthBarTests()
    {
        var root = new SceneObject("bar", World.PersistentScene.Root, layout: true);
        (_lost, _left, _text) = (Part("lost").Add<Image>(), Part("left").Add<Image>(), Part("text").Add<Label>());
        _bar = root.Add(new TeamHealthBar { Text = _text, HpFillDelayed = _lost, HpFillImmediate = _left });
        _bar.SetHealth(1000, 1000, immediate: true);

        SceneObject Part(string name) => new(name, root, layout: true);
    }

    [Fact]
    public void Lost_health_stays_visible_until_the_enemies_turn_ends()
    {
        _bar.SetHealth(1000, 800, immediate: false);
        _bar.SetHealth(1000, 600, immediate: false);
        Frames(640);
        Assert.Equal((0.6f, 1, "1,000"), (_left.FillAmount, _lost.FillAmount, _text.Text));

        _bar.UnlockDelay();
        Frames(190);
        Assert.Equal(1, _lost.FillAmount);
        // 40 % of the bar take 40 % of 2.5 seconds.
        Frames(34);
        Assert.InRange(_lost.FillAmount, 0.75f, 0.85f);
        Frames(40);
        Assert.Equal((0.6f, "600"), (_lost.FillAmount, _text.Text));
    }

    [Fact]
    public void Healing_raises_both_layers_and_the_number_together()
    {
        _bar.SetHealth(1000, 500, immediate: true);
        _bar.SetHealth(1000, 800, immediate: false);
        Frames();
        Assert.InRange(_left.FillAmount, 0.6f, 0.7f);
        Assert.Equal(_left.FillAmount, _lost.FillAmount);
        Frames(15);
        Assert.Equal((0.8f, 0.8f, "800"), (_left.FillAmount, _lost.FillAmount, _text.Text));
    }

    [Fact]
    public void A_team_without_health_has_an_empty_bar()
    {
        _bar.SetHealth(0, 0, immediate: true);
        Assert.Equal((0, "0"), (_left.FillAmount, _text.Text));
    }
}
