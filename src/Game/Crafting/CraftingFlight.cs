using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Animates the ingredients of the recipe view beside it: they fly into the result before it is crafted.</summary>
public sealed class CraftingFlight : Component
{
    private const float FlightSeconds = 0.3f, SwellSeconds = 0.1f, Swollen = 1.12f, SizeAtEnd = 0.4f;

    private readonly List<(Group Group, Vector3 Place)> _flown = [];

    /// <summary>Moves the pictures, which are the first children of the items, to the result.</summary>
    public IEnumerator Play()
    {
        var items = Object.GetAllBelow<CraftingRecipeItemView>();
        if (PictureOf(items.Find(static item => item.Type == CraftingRecipeItemElement.Type.Highlighted)) is not { } result) yield break;
        foreach (var item in items)
        {
            if (item.Type != CraftingRecipeItemElement.Type.Ingredient || PictureOf(item) is not { } picture) continue;
            var group = picture.Object.GetOrAdd<Group>();
            _flown.Add((group, picture.LocalPosition));
            var aim = picture.Object.Parent!.Transform.ToLocal(result.ToWorld(Middle(result))) - Middle(picture) * SizeAtEnd;
            Transform moved = picture;
            moved.MoveTo(aim, FlightSeconds, Ease.In);
            moved.ScaleTo(SizeAtEnd, FlightSeconds, Ease.In);
            group.FadeTo(0, FlightSeconds / 3, delay: FlightSeconds * 2 / 3);
        }
        yield return Wait.Seconds(FlightSeconds);
        if (!result.IsAlive()) yield break;
        yield return result.ScaleTo(Swollen, SwellSeconds, Ease.Out);
        if (result.IsAlive()) result.ScaleTo(1, SwellSeconds, Ease.InOut);
    }

    /// <summary>Restores the pictures that still exist. A craft may have replaced them.</summary>
    public void Reset()
    {
        foreach (var (group, place) in _flown)
        {
            if (!group.IsAlive()) continue;
            group.CancelTweens();
            group.Opacity = 1;
            (group.Transform.LocalPosition, group.Transform.LocalScale) = (place, Vector3.One);
        }
        _flown.Clear();
    }

    private static LayoutRect? PictureOf(CraftingRecipeItemView? item) => item is { Object.Children: [var picture, ..] } ? picture.Rect : null;

    private static Vector3 Middle(LayoutRect rect) => new(rect.Box.Center, 0);
}
