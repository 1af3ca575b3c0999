using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Computes a number from a balance, for the currency text beside it.</summary>
public sealed class TemplateAssetCurrencyTextMath : TemplateAssetElement
{
    private string _literalCurrencyId = "";
    private long _literalNumber;

    public enum MathOp { CurrAddNum, CurrSubNum, CurrMulNum, CurrDivNum, NumSubCurr, NumDivCurr }

    [Set, TemplateSymbol(TemplateSymbolType.CurrencyText)] public string CurrencyId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Number { get; set; } = "";
    [Set] public CurrencyType CurrencyType { get; set; }
    [Set] public MathOp Operation { get; set; }

    /// <summary>The name of its placeholder in the text.</summary>
    [Set] public required string Symbol { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        (_literalCurrencyId, _literalNumber) = (view.Value(CurrencyId), long.Parse(view.Value(Number), CultureInfo.InvariantCulture));

    /// <summary>Returns 0 for a division by zero.</summary>
    public long GetComputedValue()
    {
        var amount = TemplateCurrency.AmountOf(TemplateCurrency.Find(_literalCurrencyId, CurrencyType));
        return Operation switch
        {
            MathOp.CurrAddNum => amount + _literalNumber,
            MathOp.CurrSubNum => amount - _literalNumber,
            MathOp.CurrMulNum => amount * _literalNumber,
            MathOp.CurrDivNum => _literalNumber == 0 ? 0 : amount / _literalNumber,
            MathOp.NumSubCurr => _literalNumber - amount,
            _ => amount == 0 ? 0 : _literalNumber / amount,
        };
    }
}
