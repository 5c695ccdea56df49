import { open, post } from './endpoint'

export const search = {
  POSTGETINDEXSEARCHASSOSIATION: post('search/Search/getIndexSearchAssociationV3'),
  POSTGETINDEXTEACHERSEARCH: post('search/Search/getIndexTeacherSearchV3'),
  POSTSEARCHRESULTS: open('search/Search/getSearchResults'),
  POSTHOTSEARCHKEY: open('search/Search/topSearch'),
  POSTSEARCHHISTORYADD: post('search/SearchHistory/create'),
  POSTSEARCHHISTORYDELETE: post('search/SearchHistory/delete'),
  POSTSEARCHHISTORY: post('search/SearchHistory/searchHistory'),
}
