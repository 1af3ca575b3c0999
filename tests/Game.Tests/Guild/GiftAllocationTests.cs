namespace QV.Tests;

public sealed class GiftAllocationTests
{
    /// <param name="steps">
    /// A number selects the step, "split" an even distribution; "+a" adds to the member a, "-a" removes, and "all" adds
    /// to everybody.
    /// </param>
    /// <param name="expected">The gifts of a, b and c, and what remains.</param>
    [Theory]
    [InlineData(7, "10 +a +a", "7 0 0 / 0")]
    [InlineData(30, "10 +a 1 +b +b 100 -a", "0 2 0 / 28")]
    [InlineData(25, "10 all", "10 10 5 / 0")]
    [InlineData(10, "split +a +c +b", "4 3 3 / 0")]
    [InlineData(10, "split +a +c +b -a", "0 5 5 / 0")]
    [InlineData(10, "split +a -a", "0 0 0 / 10")]
    [InlineData(2, "split all", "1 1 0 / 0")]
    [InlineData(2, "split +a +b +c", "1 1 0 / 0")]
    [InlineData(12, "1 +a split +b", "6 6 0 / 0")]
    public void Gifts_are_never_more_or_fewer_than_there_are(int amount, string steps, string expected)
    {
        string[] members = ["a", "b", "c"];
        var allocation = new GiftAllocation(amount, members);
        foreach (var step in steps.Split(' '))
        {
            if (int.TryParse(step, out var increment) && step[0] is not ('+' or '-')) allocation.Increment = increment;
            else if (step == "split") allocation.Increment = GiftAllocation.SPLIT_INCREMENT;
            else if (step == "all") allocation.AddToAll();
            else if (step[0] == '+') allocation.Add(step[1..]);
            else allocation.Remove(step[1..]);
            Assert.Equal(amount, allocation.Remaining + allocation.Recipients.Values.Sum());
        }
        Assert.Equal(expected, $"{string.Join(' ', members.Select(allocation.GetRecipientAllocation))} / {allocation.Remaining}");
    }

    [Fact]
    public void Members_who_would_get_nothing_more_have_no_plus()
    {
        var allocation = new GiftAllocation(4, ["a", "b", "c"]);
        allocation.Add("a");
        Assert.True(allocation.CanAdd("a"));
        allocation.Increment = GiftAllocation.SPLIT_INCREMENT;
        allocation.Add("b");
        Assert.Equal((false, true), (allocation.CanAdd("a"), allocation.CanAdd("c")));
    }
}
