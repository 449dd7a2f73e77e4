/*
 * Holds the arithmetic and the notification rules shared by the currencies. Add, Remove and Set
 * write Balance, whose setter also requests a save, and only then call raiseChanged, so a listener
 * that reads the balance sees the new one.
 */
namespace Marchwyn.Profile;

/// <summary>The balance of one currency, stored only in the preferences under the currency's name.</summary>
internal sealed class Wallet(
    RewardType currency,
    Func<int> getStartAmount,
    Action<int, int, bool> raiseChanged,
    Action raiseNotEnough
)
{
    /// <summary>
    /// Also the field name that Load looks up in a record.
    /// </summary>
    private readonly string key = currency.ToString();

    public int Balance
    {
        get => Preferences.GetInt(key, getStartAmount());
        set
        {
            Preferences.Set(key, value);
            SaveController.RequestSave();
        }
    }

    public bool HasEnough(int amount, bool raisesEvent)
    {
        if (Balance < amount && raisesEvent)
            raiseNotEnough();
        return Balance >= amount;
    }

    public void Add(int amount)
    {
        if (amount < 0)
            return;
        // The sum is taken in long and capped: 2,147,483,000 plus 1,000 stays at 2,147,483,647
        // instead of wrapping to a negative balance.
        Balance = (int)Math.Min((long)Balance + amount, int.MaxValue);
        raiseChanged(Balance, amount, true);
    }

    public bool Remove(int amount, SinkType sinkType)
    {
        // A short balance raises the not-enough event here, a negative amount does not.
        if (amount < 0 || !HasEnough(amount, raisesEvent: true))
            return false;
        Balance -= amount;
        raiseChanged(Balance, amount, false);
        AnalyticsController.Instance.LogCurrencySink(currency, amount, sinkType);
        return true;
    }

    public void Set(int amount)
    {
        Balance = amount;
        raiseChanged(amount, amount, false);
    }

    /// <summary>A record without this currency keeps the balance.</summary>
    public void Load(JSONObject record) => Set(record.GetInt(key, Balance));
}
