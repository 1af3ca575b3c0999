namespace QV.Tests;

/// <summary>The whole game, from its loading screen on, in the hands of somebody who tries everything and waits for nothing.</summary>
public sealed class RestlessPlayerTests
{
    private const int Bursts = 40, MovesOfBurst = 40;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whatever_one_does_while_the_network_fails_the_game_comes_to_rest_and_nothing_stays_behind(int seed)
    {
        using var player = new RestlessPlayer(seed);
        for (var burst = 0; burst < Bursts; burst++)
        {
            for (var move = 0; move < MovesOfBurst; move++) player.Move();
            player.ComeToRest();
        }
    }
}
