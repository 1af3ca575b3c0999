/*
 * Shows a relic card and keeps the relic and level between calls, so an empty id shows the last
 * relic again.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetRelicCard : TemplateCardElement
{
    private Profile.Relic? _relic;
    private int _level;

    [Set, TemplateSymbol(TemplateSymbolType.RelicCard)] public string RelicId { get; set; } = "";

    /// <summary>Counted from 1.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Level { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(RelicId) is { Length: > 0 } id)
        {
            // The symbol counts from 1 and the field from 0: 5 is stored as 4. Empty gives _level
            // + 1 - 1, which keeps the current level.
            _level = view.Number(Level, ifEmpty: _level + 1) - 1;
            Data.Relics.Need(id);
            if (_relic?.ConfigRelicId != id || _relic.Level != _level) _relic = Profile.Relic.TempRelic(Data, id, 0, _level);
        }
        Place<RelicCard>().Setup(_relic, this, showScrim: false);
    }
}
