using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Computes a number from a balance, for the currency text beside it.</summary>
public sealed class TemplateAssetCurrencyTextMath : TemplateAssetElement
{
    private string _id = "";
    private long _number;

    public enum MathOp { CurrAddNum, CurrSubNum, CurrMulNum, CurrDivNum, NumSubCurr, NumDivCurr }

    [Set, TemplateSymbol(TemplateSymbolType.CurrencyText)] public string CurrencyId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Number { get; set; } = "";
    [Set] public TemplateCurrencyOwner Owner { get; set; }
    [Set] public MathOp Operation { get; set; }

    /// <summary>The name of its placeholder in the text.</summary>
    [Set] public required string Symbol { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        (_id, _number) = (view.Value(CurrencyId), long.Parse(view.Value(Number), CultureInfo.InvariantCulture));

    /// <summary>Returns 0 for a division by zero.</summary>
    public long GetComputedValue()
    {
        var amount = TemplateCurrency.AmountOf(TemplateCurrency.Find(_id, Owner));
        return Operation switch
        {
            MathOp.CurrAddNum => amount + _number,
            MathOp.CurrSubNum => amount - _number,
            MathOp.CurrMulNum => amount * _number,
            MathOp.CurrDivNum => _number == 0 ? 0 : amount / _number,
            MathOp.NumSubCurr => _number - amount,
            _ => amount == 0 ? 0 : _number / amount,
        };
    }
}
