/*
 * Checks that a FloatReference switches between its constant and its variable, and that a
 * TextReplacer writes a variable into a label either once or continuously.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Typography;
using Marchwyn.Modes;
using Xunit;

public sealed class SharedVariableTests
{
    [Fact]
    public void A_reference_is_a_constant_or_follows_its_variable()
    {
        var variable = new FloatVariable { Value = 1 };
        var reference = new FloatReference(7) { Variable = variable };
        Assert.Equal(7, (float)reference);

        // From here the constant 7 is ignored and the variable is read live: 1 + 2.5 = 3.5.
        reference.UseConstant = false;
        variable.ApplyChange(2.5f);
        Assert.Equal(3.5f, (float)reference);
    }

    [Theory]
    [InlineData(true, "5")]
    [InlineData(false, "3")]
    public void A_label_shows_a_variable_once_or_always(bool alwaysUpdate, string expected)
    {
        using var game = new GameWorld();
        var variable = new IntVariable { Value = 3 };
        var label = new SceneObject("Label");
        // The label stays inactive until its replacer has text, variable and mode, so activation
        // finds them set.
        label.SetActive(false);
        var text = label.Add<Text>();
        var replacer = label.Add<TextReplacer>();
        (replacer.Text, replacer.IntVariable, replacer.AlwaysUpdate) = (text, variable, alwaysUpdate);
        label.SetActive(true);
        Assert.Equal("3", text.Value);

        // The variable is now 5, and the label that is written once must keep 3.
        variable.ApplyChange(2);
        game.Advance(0.1);
        Assert.Equal(expected, text.Value);
    }
}
