using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Provides the rows of a table as lists of models. Two models represent the same row if the comparer returns 0.
/// </summary>
public interface IAnimationDataSource
{
    IReadOnlyList<object> ModelsForSection(AnimationDataSource source, int section);
    IComparer<object> ComparerForSection(AnimationDataSource source, int section);
    Vector2 SizeForItem(AnimationDataSource source, int section, object model);
    void RecycleItem(AnimationDataSource source, int section, object model, SceneObject obj);
    SceneObject? Item(AnimationDataSource source, int section, object model);
    Vector2 SizeForHeader(AnimationDataSource source, int section) => Vector2.Zero;
    void RecycleHeader(AnimationDataSource source, int section, SceneObject obj) { }
    SceneObject? HeaderItem(AnimationDataSource source, int section) => null;
    Vector2 SizeForFooter(AnimationDataSource source, int section) => Vector2.Zero;
    void RecycleFooter(AnimationDataSource source, int section, SceneObject obj) { }
    SceneObject? FooterItem(AnimationDataSource source, int section) => null;
}
