using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sets the initial row of the table beside it: the row of the first item of a list that is in a certain state.
/// </summary>
public abstract class AbstractTemplateAssetTableRectScroller : TemplateAssetElement
{
    private List<string> _templatePrefabIds = [], _things = [];

    [Set] public TableRect.TableRectScrollPosition ScrollPosition { get; set; } = TableRect.TableRectScrollPosition.Middle;

    /// <summary>The rows of the items, in the same order.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefabList)] public string SubviewsList { get; set; } = "";

    protected abstract string ListOfThings { get; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _templatePrefabIds = TemplateUtilities.StringToStringList(view.Value(SubviewsList));
        _things = TemplateUtilities.StringToStringList(view.Value(ListOfThings));
    }

    /// <param name="prefabIds">The rows of the table.</param>
    /// <returns>-1 if there is none.</returns>
    public int IndexToFocus(List<string> prefabIds)
    {
        var first = _things.FindIndex(item => UnlockUtils.HandleGate(StateOf(item), forUnlock: true));
        return first >= 0 && first < _templatePrefabIds.Count ? prefabIds.IndexOf(_templatePrefabIds[first]) : -1;
    }

    /// <summary>Returns the gate that is open while the item is in the state.</summary>
    protected abstract Gate2 StateOf(string id);
}
