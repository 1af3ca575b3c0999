namespace QV.Tests;

public sealed class EnemyFormationTests
{
    [Theory]
    [InlineData("0,0 -1,1 1,1", "1 2 0")]
    [InlineData("-3,0 0,1 3,0", "1 0 2")]
    [InlineData("2,0 1,0", "1 0")]
    public void Enemies_enter_from_back_to_front_and_left_to_right(string places, string order)
    {
        var slots = places.Split(' ').Select(place => place.Split(',').Select(float.Parse).ToArray())
            .Select(at => new EnemyFormationSlot(new(at[0], 0, at[1], 0))).ToList();
        Assert.Equal(order, string.Join(' ', EnemyFormationUtil.IndexesOrderedLeftRightBackFront(slots)));
    }
}
