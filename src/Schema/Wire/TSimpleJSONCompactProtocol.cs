namespace QV.Wire;

/// <summary>The same on one line without a blank, as analytics events are sent.</summary>
public sealed class TSimpleJSONCompactProtocol : TSimpleJSONProtocol
{
    private protected override string Indentation(int depth) => "";
    private protected override string Colon => ":";
}
