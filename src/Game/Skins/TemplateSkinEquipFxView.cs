using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The effect above the screen while a skin is equipped. The template removes itself.</summary>
public sealed class TemplateSkinEquipFxView : TemplateAssetView<SkinEquipGroup>
{
    private static readonly ViewSymbols<SkinEquipGroup> Symbols = new()
    {
        { TemplateSymbolType.SkinCard, "skin.newSkinId", static change => change.NewSkinId },
        { TemplateSymbolType.HeroCard, "skin.heroId", static change => change.OriginalHero.ConfigHeroId },
        { TemplateSymbolType.SkinCard, "skin.originalSkinId", static change => change.OriginalSkinId },
        { TemplateSymbolType.Number, "skin.heroLevel", static change => change.OriginalHero.Level.ToString(CultureInfo.InvariantCulture) },
        { TemplateSymbolType.Number, "skin.heroAwakening", static change => change.OriginalHero.AwakeningLevel.ToString(CultureInfo.InvariantCulture) },
    };

    private MachineVariable<bool>? _isWaitingForTap;

    /// <summary>Whether the effect continues with a tap. The machine beside it decides.</summary>
    public bool IsWaitingForTap
    {
        get => _isWaitingForTap is { Value: true };
        set { if (_isWaitingForTap is not null) _isWaitingForTap.Value = value; }
    }

    public override void Setup(SkinEquipGroup? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        Object.Get<Machine>()?.BindMachineVar(ref _isWaitingForTap, nameof(IsWaitingForTap));
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model!);

    /// <summary>Passes a tap on to the machine beside it.</summary>
    public void TapWait() => Object.Get<Machine>()?.Send("Tap-Detected");
}
