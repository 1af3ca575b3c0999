using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.UI;

public sealed class AsyncImageTests : PageTest
{
    private const string Flame = "pictures/icons/affinity_fire", Wave = "pictures/icons/affinity_water";

    private readonly Image _image;
    private readonly AsyncImage _view;

    public AsyncImageTests()
    {
        var icon = Place("icon", 10, 10, 40, 40);
        _image = icon.Add<Image>();
        _image.Color = new(1, 0.5f, 0.5f);
        _view = icon.Add<AsyncImage>();
    }

    [Fact]
    public void A_loaded_picture_fades_in_and_a_cached_one_is_visible_immediately()
    {
        _view.Setup(null, Flame);
        Assert.Equal(0, _image.Color.A);
        UntilShown();
        Assert.Equal(0, _image.Color.A);
        World.Run(6);
        Assert.InRange(_image.Color.A, 0.3f, 0.7f);
        World.Run(10);
        Assert.Equal(new(1, 0.5f, 0.5f), _image.Color);

        _view.Reset();
        Assert.Null(_image.Picture);
        _view.Setup(null, Flame);
        Assert.Equal((true, new Color(1, 0.5f, 0.5f)), (_image.Picture is not null, _image.Color));
    }

    [Theory]
    [InlineData(true, 0.6f)]
    [InlineData(false, 0.4f)]
    public void A_picture_that_loads_in_a_pressed_or_disabled_button_is_darkened_too(bool held, float tint)
    {
        var button = Button();
        _view.Object.SetParent(button.Object);
        if (held) World.Press(MiddleOf(button));
        else button.Disabled = true;
        _view.Setup(null, Flame);
        UntilShown();
        World.Run(20);
        Assert.Equal((tint, tint / 2, 1f), (_image.Color.R, _image.Color.G, _image.Color.A));
        if (held) World.Release(MiddleOf(button));
        else button.Disabled = false;
        Assert.Equal(new(1, 0.5f, 0.5f), _image.Color);
    }

    [Fact]
    public void A_hidden_view_only_loads_the_last_picture_when_it_is_shown()
    {
        var bundles = new Counting();
        World.Provide<BundleManager>(bundles);
        _view.Object.Active = false;
        _view.Setup(null, Flame);
        _view.Setup(new Asset { AssetPath = Wave });
        Assert.Empty(bundles.Asked);
        _view.Object.Active = true;
        Assert.Equal([Wave], bundles.Asked);
        // If it is hidden while loading, it continues when it is shown.
        _view.Object.Active = false;
        World.Run(3);
        _view.Object.Active = true;
        UntilShown();
        _view.Setup(null, Wave);
        Assert.Equal([Wave], bundles.Asked);
        // Pictures in different bundles can have the same name.
        _view.Setup("posters", Wave);
        Assert.Equal([Wave, Wave], bundles.Asked);
        _view.Object.Destroy();
        World.Run();
        bundles.PurgeCache();
        Assert.Equal(0, bundles.Last!.References);
    }

    [Fact]
    public void A_missing_picture_is_logged_and_nothing_is_shown()
    {
        _view.Setup(null, "pictures/icons/nobody");
        Until(() => Lines.Count > 0);
        Assert.Contains("nobody", Assert.Single(Lines));
        World.Run(20);
        Assert.Equal(0, _image.Color.A);
    }

    private void UntilShown() => Until(() => _image.Picture is not null);

    private sealed class Counting : BundleManager
    {
        public List<string> Asked { get; } = [];
        public AssetRequestBase? Last { get; private set; }

        public override AssetRequest<T> GetAsset<T>(string? bundleId, string assetPath, AssetType assetType)
        {
            Asked.Add(assetPath);
            var request = base.GetAsset<T>(null, assetPath, assetType);
            Last = request;
            return request;
        }
    }
}
