// News about contracts for human managers. The types in this header are those that a screen or a test reads.
#pragma once

#include "game/contract/contract.h"
#include "game/news/news.h"

// The numbers of these two enums are saved with the news.
enum CONTRACT_ANSWER { CONTRACT_SIGNED = 2, CONTRACT_NEGOTIABLE, CONTRACT_REFUSED };
enum WAY_OF_LEAVING { TRIAL_ENDED = 1, LOAN_ENDED, LEFT_CLUB };

/// News about a person for the manager of a club.
template <int TYPE> struct CONTRACT_NEWS : NEWS_OF<TYPE> {
    PERSON person;
    ref<CLUB> club;

    void slots(SLOTS &slot) override { slot(person, club); }
    HUMANS readers() const override { return manager_of(club); }
    void send_about(const STAFF *whom, const CLUB *his_club)
    {
        person = whom;
        club = his_club;
        news->send(*this);
    }
};

/// A person's answer to an offer that belongs to no bid.
struct CONTRACT_ANSWER_NEWS : CONTRACT_NEWS<3000> {
    CONTRACT_ANSWER answer = CONTRACT_SIGNED;
    bool trial = false;
    DATE expiry;

    void slots(SLOTS &slot) override;
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    bool important(const STAFF &) const override { return true; }
    ACTION action(const STAFF &human) const override;
    bool awaits_his_return() const override { return true; }
    void answer_for(STAFF &human) override;
};

/// The manager answers through `CONTRACT_MANAGER::answer_transfer_request`.
struct TRANSFER_REQUEST_NEWS : CONTRACT_NEWS<3007> {
    bool answered = false, granted = false;
    uint32_t troubles = 0; ///< UNHAPPINESS bits: why he asks; 0 in the news of older saved games

    void slots(SLOTS &slot) override { slot(club, person, answered, granted, troubles); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    ACTION action(const STAFF &human) const override;
    void answer_for(STAFF &human) override;
};

/// The manager answers on the screen of the player's transfer status.
struct ASSURANCES_NEWS : CONTRACT_NEWS<3009> {
    bool answered = false;
    // Saved but unused: the news does not tell the answer.
    int status = STATUS_UNDEFINED, status_flags = -1; ///< the ones that he was given in answer
    int result = 0;                                   ///< 1 if these two contradict each other

    void slots(SLOTS &slot) override { slot(club, person, answered, status, status_flags, result); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    ACTION action(const STAFF &human) const override;
    void answer_for(STAFF &human) override;
};

struct NEW_CONTRACT_REQUEST_NEWS : CONTRACT_NEWS<3010> {
    bool answered = false;

    void slots(SLOTS &slot) override { slot(club, person, answered); }
    void headline(NEWS_TEXT &text) const override;
    void body(NEWS_TEXT &text) const override;
    ACTION action(const STAFF &human) const override;
    void answer_for(STAFF &) override { answered = true; }
};

void post_contract_answer_news(const CONTRACT_OFFER &offer, CONTRACT_ANSWER answer);
void post_offer_cancelled_news(const CONTRACT_OFFER &offer);
/// After a loan, `club` is the person's own club, and the borrower gets the news too.
void post_departure_news(const STAFF *person, const CLUB *club, WAY_OF_LEAVING kind, const CLUB *borrower = nullptr);
/// `recalled` is true if the lender ended the loan, false if the borrower did.
void post_loan_recall_news(const STAFF *person, const CLUB *lender, const CLUB *borrower, bool recalled);
/// The contracts of these people end, or ended, on the same day.
void post_contract_expiry_news(const CLUB *club, DATE expiry, const std::vector<const STAFF *> &people);
void post_free_transfer_news(const STAFF *player, const CLUB *club);
/// `troubles` are the UNHAPPINESS bits that make him ask.
void post_transfer_request_news(const STAFF *player, const CLUB *club, uint32_t troubles);
void post_request_withdrawn_news(const STAFF *player, const CLUB *club);
void post_assurances_news(const STAFF *player, const CLUB *club);
void post_new_contract_request_news(const STAFF *player, const CLUB *club);
