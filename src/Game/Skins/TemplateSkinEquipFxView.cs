using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The effect above the screen while a skin is equipped. The template removes itself.</summary>
public sealed class TemplateSkinEquipFxView : TemplateAssetView<SkinEquipGroup>
{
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

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.SkinCard, "skin.newSkinId");
        addImplicit(TemplateSymbolType.HeroCard, "skin.heroId");
        addImplicit(TemplateSymbolType.SkinCard, "skin.originalSkinId");
        addImplicit(TemplateSymbolType.Number, "skin.heroLevel");
        addImplicit(TemplateSymbolType.Number, "skin.heroAwakening");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var hero = Model!.OriginalHero;
        replacements.Add("skin.newSkinId", Model.NewSkinId);
        replacements.Add("skin.heroId", hero.ConfigHeroId);
        replacements.Add("skin.originalSkinId", Model.OriginalSkinId);
        replacements.Add("skin.heroLevel", hero.Level.ToString(CultureInfo.InvariantCulture));
        replacements.Add("skin.heroAwakening", hero.AwakeningLevel.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Passes a tap on to the machine beside it.</summary>
    public void TapWait() => Object.Get<Machine>()?.Send("Tap-Detected");
}
