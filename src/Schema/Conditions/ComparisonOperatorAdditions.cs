using QV.Config;

namespace QV;

public static class ComparisonOperatorAdditions
{
    /// <summary>Compares two values by their natural order. Operators that this version doesn't know are never met.</summary>
    public static bool Eval<T>(this ComparisonOperator op, T left, T right)
    {
        var order = Comparer<T>.Default.Compare(left, right);
        return op switch
        {
            ComparisonOperator.LessThan => order < 0,
            ComparisonOperator.LessThanOrEqual => order <= 0,
            ComparisonOperator.Equal => order == 0,
            ComparisonOperator.GreaterThan => order > 0,
            ComparisonOperator.GreaterThanOrEqual => order >= 0,
            _ => false,
        };
    }
}
