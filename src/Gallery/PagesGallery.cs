using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a carousel and an endless strip in the gallery.</summary>
public sealed class PagesGallery : Component, ICarouselDataSource, ICircularLayoutDataSource
{
    private static readonly string[] Packs = ["tide_festival", "royal_box", "dragon_parade", "moth_masquerade"];
    private static readonly string[] Pieces = ["tree", "windmill", "bush", "tower", "fountain", "tree_pine", "lamp"];

    [Set] public required CarouselView Carousel { get; set; }
    [Set] public required CircularLayoutView Strip { get; set; }

    int ICarouselDataSource.NumberOfItems(CarouselView view) => Packs.Length;
    Vector2 ICarouselDataSource.SizeForItem(CarouselView view, int index) => view.Rect.Size;
    SceneObject ICarouselDataSource.Item(CarouselView view, int index) => Show(view.Object, $"pictures/packs/{Packs[index]}");
    void ICarouselDataSource.RecycleItem(CarouselView view, int index, SceneObject obj) => obj.Destroy();

    int ICircularLayoutDataSource.NumberOfItems(CircularLayoutView view) => Pieces.Length;
    Vector2 ICircularLayoutDataSource.SizeForItem(CircularLayoutView view, int index) => new(64, 72);
    SceneObject ICircularLayoutDataSource.Item(CircularLayoutView view, int index) => Show(view.Object, $"pictures/map/{Pieces[index]}", keepAspect: true);
    void ICircularLayoutDataSource.RecycleItem(CircularLayoutView view, int index, SceneObject obj) => obj.Destroy();

    protected override void OnFirstFrame()
    {
        Carousel.Source = this;
        Carousel.ReloadSubviews();
        Strip.Source = this;
        Strip.Setup();
        Strip.StartCircularLayout();
    }

    private static SceneObject Show(SceneObject parent, string picture, bool keepAspect = false)
    {
        var page = new SceneObject("page", parent);
        page.Add(new Image { KeepAspect = keepAspect });
        page.Add<AsyncImage>().Setup(null, picture);
        return page;
    }
}
