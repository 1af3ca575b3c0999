namespace QV;

/// <summary>How elements of views compare two numbers.</summary>
public enum ComparisonOperation { GreaterThan, GreaterThanEqual, Equal, LessThanEqual, LessThan }

public static class ComparisonOperationExtensions
{
    public static bool Holds(this ComparisonOperation operation, int left, int right) => operation switch
    {
        ComparisonOperation.GreaterThan => left > right,
        ComparisonOperation.GreaterThanEqual => left >= right,
        ComparisonOperation.Equal => left == right,
        ComparisonOperation.LessThanEqual => left <= right,
        _ => left < right,
    };
}
