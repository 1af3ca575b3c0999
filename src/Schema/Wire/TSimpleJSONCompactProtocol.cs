namespace QV.Wire;

/// <summary>Like the base class, but on a single line without spaces. Used for analytics events.</summary>
public class TSimpleJSONCompactProtocol : TSimpleJSONProtocol
{
    private protected override string Indentation(int depth) => "";
    private protected override string Colon => ":";
}
