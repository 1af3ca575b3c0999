namespace Vantorial.Engine.Tests.Motion;

/// <summary>Plays the gallery scenes about animation.</summary>
public sealed class MotionGalleryTests : IDisposable
{
    private readonly MotionWorld _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("Figures", 15)]
    [InlineData("Enemies", 11)]
    public void Figures_attack_when_tapped_and_return_to_idle(string scene, int count)
    {
        var figures = _game.World.Load(scene).Root.GetAllBelow<Button>().Select(button => button.Object.Need<Figure>()).ToList();
        _game.Run(0.1);
        var struck = new HashSet<Figure>();
        foreach (var figure in figures)
        {
            figure.EventRaised += what => { if (what == "Attack") struck.Add(figure); };
            _game.World.Tap(figure.Object);
        }
        _game.Run(2);
        Assert.Equal((count, count), (figures.Count, struck.Count));
        Assert.All(figures, figure => Assert.Equal("Idle", figure.Animation));
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void The_gift_jumps_when_tapped_and_a_tap_during_sleep_is_delayed()
    {
        var scene = _game.World.Load("Animators");
        var gift = scene.Find("gift")!.Need<Animator>();
        var keys = scene.Root.GetAllBelow<Button>();
        _game.Run(0.1);
        Press(1);
        Press(0);
        Assert.Equal("asleep", gift.State()!.Name);
        Press(2);
        Assert.Equal("leaping", gift.State()!.Name);
        _game.Run(1.5);
        Assert.Equal("waiting", gift.State()!.Name);
        Assert.Empty(_game.Complaints);

        void Press(int key)
        {
            _game.World.Tap(keys[key].Object);
            _game.Run(0.1);
        }
    }
}
